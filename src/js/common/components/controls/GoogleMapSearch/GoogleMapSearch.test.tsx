/*
 * Runs the address search in a browser, with its button and the page's dialogs mounted on a store,
 * and answers its geocoding requests from a mocked fetch. The setup opens the popup before each
 * test, so a test begins at the form. The tests share the mocks for the two callbacks and the
 * service, and check both what is handed to the owner and which addresses were asked for.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { GeocodedPlace } from "../../../../platform/geocoding";
import { laterAnswer } from "../../../actions/fixture";
import { connectStore, createImmutableStore } from "../../../immutable-store";
import type { CommonState } from "../../../reducers/CommonState";
import { ui } from "../../../reducers/ui";
import { user } from "../../../reducers/user";
import { Dialogs } from "../../dialogs/Dialogs";
import { Theme } from "../../frame/Theme";
import { GoogleMapSearch } from ".";

// The other settings stay as they are; these two come back in the request that the mocked fetch
// checks, as its key and its path.
vi.mock("../../../utils/server/settings", async (original) => ({
  ...(await original<object>()),
  MAPS_KEY: "key",
  GEOCODING_ADDRESS: "/geocode",
}));

/**
 * Locality and postal town both belong to the city, which therefore becomes "Hythe,Northmoor".
 */
const PARTS = { street_number: "12", route: "Elm & Oak Road", locality: "Hythe", postal_town: "Northmoor" };
/**
 * The floor has no field in the form, and only the first type of a part is looked at, so neither
 * "3" nor "political" shows up in the expected result.
 */
const PLACE: GeocodedPlace = {
  place_id: "p1",
  formatted_address: "12 Elm & Oak Road, Northmoor NM1 1AA, UK",
  geometry: { location: { lat: 52.1, lng: -1.5 } },
  address_components: Object.entries({ ...PARTS, postal_code: "NM1 1AA", country: "United Kingdom", floor: "3" }).map(
    ([type, long_name]) => ({ long_name, types: [type, "political"] }),
  ),
};
/**
 * The address is made of the fields on "Confirm", so it ends in "United Kingdom" where the place's
 * own text ends in "UK".
 */
const CHOSEN = {
  streetNumber: "12",
  street: "Elm & Oak Road",
  city: "Hythe,Northmoor",
  postalCode: "NM1 1AA",
  country: "United Kingdom",
  address: "12 Elm & Oak Road Hythe,Northmoor NM1 1AA United Kingdom",
};

const onConfirm = vi.fn();
const onClose = vi.fn();
const service = vi.fn<(address: string) => { status: string; results: GeocodedPlace[] }>();

beforeEach(async () => {
  vi.clearAllMocks();
  await page.viewport(1000, 800);
  // Tests replace this answer, so it is set anew each time.
  service.mockReturnValue({ status: "OK", results: [PLACE] });
  vi.spyOn(globalThis, "fetch").mockImplementation(async (request, options) => {
    const { pathname, searchParams } = new URL(String(request), location.href);
    // With the address taken out, the other parameters are compared exactly. An "&" in the road
    // that was not escaped would split the address and leave an extra parameter here.
    const { address = "", ...rest } = Object.fromEntries(searchParams);
    // A mismatch rejects the request, so the component sees a failed search and the place never
    // appears.
    expect([pathname, rest, options?.credentials]).toEqual([
      "/geocode",
      { key: "key", components: "country:UK", language: "en" },
      "omit",
    ]);
    return Response.json(service(address));
  });
  const Root = connectStore<CommonState>(
    (props) => (
      <Theme>
        <GoogleMapSearch dispatch={props.dispatch} onConfirm={onConfirm} onClose={onClose} />
        <Dialogs {...props} />
      </Theme>
    ),
    createImmutableStore<CommonState>({ ui, user }),
  );
  await render(<Root />);
  await button("Find Address in Google Map").click();
});

const button = (name: string) => page.getByRole("button", { name });
const field = (name: string) => page.getByRole("textbox", { name });

async function choosePlace(): Promise<void> {
  await page.getByRole("combobox", { name: "Address" }).fill("Elm & Oak");
  await page.getByTitle(PLACE.formatted_address).click();
  // Waits until the choice has reached the form, so that what a test does next starts from the
  // chosen place.
  await expect.element(field("City")).toHaveValue(CHOSEN.city);
}

test("an address that was found is handed over with its place", async () => {
  await choosePlace();
  await button("Confirm").click();
  expect(onConfirm).toHaveBeenCalledExactlyOnceWith({ ...CHOSEN, lat: 52.1, lng: -1.5, placeId: "p1" });
  // Opening with an empty address asks nothing, and a result with a place id is confirmed without
  // a lookup, which leaves the typed text as the one request.
  expect(service.mock.calls).toEqual([["Elm & Oak"]]);
  await expect.element(field("City")).not.toBeInTheDocument();
});

test("a changed address is looked up again, and may be kept when it has no place", async () => {
  await choosePlace();
  // A single space counts as an empty field.
  await field("Postal Code").fill(" ");
  await button("Confirm").click();
  await expect.element(page.getByText("Please input address completely")).toBeVisible();
  await button("OK").click();

  await field("Postal Code").fill("NM1 1AB");
  service.mockReturnValue({ status: "ZERO_RESULTS", results: [] });
  await button("Confirm").click();
  const address = CHOSEN.address.replace("1AA", "1AB");
  await expect.element(page.getByText(/Could not find address/)).toBeVisible();
  // The line that is looked up is rebuilt from the fields: "NM1 1AA" has become "NM1 1AB" in it.
  expect(service).toHaveBeenLastCalledWith(address);
  await button("Cancel").click();
  expect(onConfirm).not.toHaveBeenCalled();

  // "Cancel" left the form as it was, so the same lookup and question come again.
  await button("Confirm").click();
  await button("OK").click();
  // Editing the postal code emptied the position, and no lookup filled it again.
  const kept = { ...CHOSEN, address, postalCode: "NM1 1AB", lat: "", lng: "", placeId: "" };
  await expect.poll(() => onConfirm.mock.calls).toEqual([[kept]]);
  expect(onClose).not.toHaveBeenCalled();
});

test("a change made while the address is looked up counts", async () => {
  await choosePlace();
  await field("Street Number").fill("14");
  const { answer, give } = laterAnswer<Response>();
  // Only the next request, the one that "Confirm" sends for number 14, waits until the test gives
  // its answer.
  vi.mocked(fetch).mockReturnValueOnce(answer);
  await button("Confirm").click();
  await field("Street Number").fill("15");
  give(Response.json({ status: "OK", results: [PLACE] }));
  // An answer that is dropped leaves nothing on the page to wait for, so the test allows it some
  // time to do harm.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(onConfirm).not.toHaveBeenCalled();
  await button("Confirm").click();
  // The place that is found says number 12, yet the typed 15 stays: only the position is taken
  // over.
  await expect.poll(() => onConfirm.mock.lastCall).toMatchObject([{ streetNumber: "15", placeId: "p1" }]);
});

test("a failed search offers no address of the one before", async () => {
  const address = page.getByRole("combobox", { name: "Address" });
  await address.fill("Elm");
  await expect.element(page.getByTitle(PLACE.formatted_address)).toBeVisible();
  vi.spyOn(console, "error").mockReturnValue();
  // The search for "Oak" alone fails; the place found for "Elm" has to go with it.
  vi.mocked(fetch).mockRejectedValueOnce(new Error("offline"));
  await address.fill("Oak");
  await expect.element(page.getByTitle(PLACE.formatted_address)).not.toBeInTheDocument();
});

test("the search stays on a phone's screen", async () => {
  // The setup opened the search on a wide screen; opening it again at 390 pixels puts it below the
  // button.
  await button("Close").click();
  await page.viewport(390, 800);
  await button("Find Address in Google Map").click();
  // The focus moves once the popup has finished opening, so its position is measured after that.
  await expect.element(page.getByRole("combobox", { name: "Address" })).toHaveFocus();
  await expect.element(page.getByRole("tooltip")).toBeInViewport({ ratio: 1 });
});

test("when the service can't be reached the address stays, and the search can be given up", async () => {
  await choosePlace();
  // The edit drops the place id; with it, "Confirm" would hand the address over without a request.
  await field("Street Number").fill("14");
  vi.spyOn(console, "error").mockReturnValue();
  service.mockImplementation(() => {
    // Thrown inside the async mock, this becomes a rejected fetch, as when the network is down.
    throw new Error("offline");
  });
  await button("Confirm").click();
  await expect.element(page.getByText("Unable to complete your request, please try again")).toBeVisible();
  await button("OK").click();
  await expect.element(field("Street Number")).toHaveValue("14");
  await button("Close").click();
  // The owner hears of the closing only after a delay of 300 milliseconds, hence the polling.
  await expect.poll(() => onClose.mock.calls).toHaveLength(1);
  expect(onConfirm).not.toHaveBeenCalled();
});
