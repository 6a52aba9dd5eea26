/*
 * Exercises the choice of transport in a browser: arranging it, taking a choice back, switching
 * between groups and calling the number. Each test starts from a store with a fetched user, whose
 * transport options become the tiles, and a faked server that keeps the requests. What was
 * arranged is read from those requests, while the tiles and the dialling box are checked on the
 * page.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { startWith } from "../../../common/actions/fixture";
import type { TransportOptionRecord } from "../../../common/records/patients/TransportOption";
import { storeAfter } from "../../reducers/fixture";
import { TransportOptionsSelector, TransportOptionsTab } from ".";

const option = (id: number, name: string, phoneNumber?: string): TransportOptionRecord => ({
  id,
  name,
  phoneNumber,
  headline: "Today",
  description: `About ${name}`,
  color: "1d5570",
  textColor: "ffffff",
  thumbnail: "",
});

/**
 * The numbers differ on purpose: one contains a space and has to be shown unchanged, and the
 * Taxi's is blank, which must leave its tile disabled.
 */
const NORTHMOOR = {
  ccgName: "Northmoor ICB",
  options: [option(1, "Ambulance", "0163 2960511"), option(2, "Minibus", "01632960512"), option(3, "Taxi", " ")],
};
const EASTVALE = { ccgName: "Eastvale ICB", options: [option(4, "Car", "01632960513")] };
const PATIENT = { nhsNumber: "9434765919", firstName: "Margaret", surname: "Whelan" };

beforeEach(() => page.viewport(1280, 800));

/** The referrer's page before a server that notes transport; without a token there are no calls from the browser. */
function start({ twilioToken, groups = [NORTHMOOR] }: { twilioToken?: string; groups?: (typeof NORTHMOOR)[] } = {}) {
  const { requests } = startWith({
    "post /consultation/arrangeTransport": { success: true },
    "post /call/twilioToken": { twilioToken },
  });
  const { dispatch, getState } = storeAfter();
  const user = { id: 7, username: "amelia", transportOptions: groups };
  dispatch({ type: "UserFetched", args: { user, currentPracticeId: 3 } });
  // Requests for a token are filtered out, so that the tests count arrangements alone.
  const arranged = () =>
    requests.filter(([name]) => name.endsWith("arrangeTransport")).map(([, fields]) => fields as object);
  // The store handed out is the state at this moment, which is why the user has to be dispatched
  // first.
  return { dispatch, store: getState(), arranged };
}

const tile = (name: string) => page.getByRole("button", { name });
/**
 * Found by the start of its name, as the box also contains the number.
 */
const box = () => page.getByRole("link", { name: "Please dial" });

test("each choice is arranged once, and its number stands in its tile until it is taken back", async () => {
  const { arranged, ...props } = start({ groups: [NORTHMOOR, EASTVALE] });
  await render(<TransportOptionsTab {...props} patient={PATIENT} onChange={vi.fn()} />);
  // A double click must count as one choice, although a later, separate click on a chosen tile
  // takes it back.
  await tile("Ambulance").dblClick();
  await expect.element(box()).toHaveTextContent("Please dial 0163 2960511");
  const chosen = { nhsNumber: PATIENT.nhsNumber, practiceId: 3 };
  // Polled because the request may go out after the box has appeared.
  await expect.poll(arranged).toEqual([{ ...chosen, transportOptionId: 1 }]);

  await tile("Minibus").click();
  await expect.element(box()).toHaveTextContent("Please dial 01632960512");
  // The second click takes the choice back and removes the box. It sends nothing, as the final
  // list of requests shows.
  await tile("Minibus").click();
  await expect.element(box()).not.toBeInTheDocument();
  await expect.element(tile("Taxi")).toBeDisabled();

  await userEvent.selectOptions(page.getByRole("combobox"), "Eastvale ICB");
  await expect.element(tile("Ambulance")).not.toBeInTheDocument();
  await tile("Car").click();
  // The first entry was checked in full above, so an empty object stands for it. The length has to
  // match as well: three requests for options 1, 2 and 4, and none for taking the Minibus back.
  await expect.poll(arranged).toMatchObject([{}, { transportOptionId: 2 }, { transportOptionId: 4 }]);
});

test("a patient who was recorded by hand is shown, too", async () => {
  // Here the patient also carries a nested record with an id of its own, while the name still
  // comes from the outer fields.
  const recorded = { ...PATIENT, patient: { id: 4, nhsNumber: PATIENT.nhsNumber } };
  await render(<TransportOptionsTab {...start()} patient={recorded} onChange={vi.fn()} />);
  await expect.element(page.getByText("WHELAN, Margaret")).toBeVisible();
});

test("without a patient nothing can be arranged", async () => {
  const { dispatch, store } = start();
  const transportOptions = store.get("user").get("transportOptions");
  // The selector is rendered on its own, since this is about its behaviour when it gets no patient
  // at all.
  await render(<TransportOptionsSelector transportOptions={transportOptions} dispatch={dispatch} />);
  await expect.element(tile("Ambulance")).toBeDisabled();
  await expect.element(page.getByText("Does your patient really need an ambulance?")).not.toBeInTheDocument();
});

test.each([
  ["the device dials", undefined],
  ["the browser calls as soon as it can", "token"],
])("the number is called from its box: %s", async (_, twilioToken) => {
  const placeCall = vi.fn(() => ({ sendDigit: vi.fn(), hangUp: vi.fn() }));
  // Replaces the platform's voice device with a fake, so that the test places no real call.
  globalThis.PLATFORM = { voiceDevice: { setUp: vi.fn(async () => {}), placeCall } };
  // Catches the tel: link, which would otherwise be opened by the browser running the tests.
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  // Runs even if the test fails, so that neither the fake platform nor the spy carries over into
  // other tests.
  onTestFinished(() => {
    globalThis.PLATFORM = undefined;
    open.mockRestore();
  });
  // Contains markup and separators, to show that the box displays the number as plain text.
  const typed = "999;a=<b>1</b>";
  const { arranged, ...props } = start({
    twilioToken,
    groups: [{ ccgName: "Northmoor ICB", options: [option(1, "Ambulance", typed)] }],
  });
  await render(<TransportOptionsTab {...props} patient={PATIENT} onChange={vi.fn()} />);
  await tile("Ambulance").click();
  await expect.element(box()).toHaveTextContent(typed);
  // The token arrives asynchronously, so the test waits for the sign that browser calls are ready
  // before it clicks.
  if (twilioToken) await expect.element(page.getByText("VoIP")).toBeVisible();
  await box().click();
  await expect.element(box()).not.toBeInTheDocument();
  // The browser call gets the number as typed. The tel: link keeps just its digits: 999 and the 1
  // between the tags give 9991.
  if (twilioToken) expect(placeCall).toHaveBeenCalledWith({ callPhoneNumber: typed }, expect.anything());
  else expect(open.mock.calls).toEqual([["tel:9991", "_system"]]);
  // Calling adds no arrangement to the one made by choosing the tile.
  expect(arranged()).toHaveLength(1);
});
