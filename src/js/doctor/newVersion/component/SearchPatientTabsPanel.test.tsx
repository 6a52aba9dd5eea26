/*
 * Tests the patient search in a real browser against prepared server answers and a real store.
 * `open` sets up the answers, creates the store and renders `Panel`, and `search` fills in and
 * sends the details. What the panel finds is observed through two shared spies, `onLookUp` for
 * numbers and `onSelect` for patients, while the store and the recorded requests show the rest.
 * Several tests check that something does not happen, and these first wait for a sign that the
 * answer has been dealt with, or for a short time.
 */
import { type ComponentProps, type ReactElement, useSyncExternalStore } from "react";
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { failure, startWith } from "../../../common/actions/fixture";
import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { tabToNextField } from "../../../common/utils/screen/tabToNextField";
import { persist } from "../../../common/utils/store/persistent";
import { claimWizard } from "../../actions/caseInWizard";
import { laterAnswer } from "../../actions/fixture";
import { storeAfter } from "../../reducers/fixture";
import { SearchPatientTabsPanel } from "./SearchPatientTabsPanel";

const onLookUp = vi.fn();
const onSelect = vi.fn();

// The spies are shared by the whole module, so calls from one test would otherwise count in the
// next.
beforeEach(() => {
  vi.clearAllMocks();
});

type Settings = Partial<ComponentProps<typeof SearchPatientTabsPanel>>;

type PanelProps = { referrer: ReturnType<typeof storeAfter>; settings: Settings };

function Panel({ referrer: { subscribe, getState, dispatch }, settings }: PanelProps): ReactElement {
  // Subscribing makes the panel render again after each change of the store, as it takes its state
  // from the `store` prop.
  const store = useSyncExternalStore(subscribe, getState);
  return (
    <SearchPatientTabsPanel
      store={store}
      dispatch={dispatch}
      getPatientByNHSNumber={onLookUp}
      onSelectPatient={onSelect}
      {...settings}
    />
  );
}

/**
 * The keys of `answers` name a method and a path, such as `get /pds/findPatients`. The returned
 * `requests` fill up as the test goes on, and `getState` reads the current state rather than a
 * copy from the start.
 */
async function open(answers: Record<string, unknown>, settings: Settings = {}) {
  const { requests } = startWith(answers);
  const store = storeAfter();
  await render(<Panel referrer={store} settings={settings} />);
  return { requests, getState: store.getState };
}

const field = (name: string) => page.getByRole("textbox", { name });
const press = (name: string) => page.getByRole("button", { name }).click();
const dialog = () => page.getByRole("dialog");

/**
 * The surname carries a leading space and a curly apostrophe on purpose: the request is expected
 * to keep the space and to have a straight apostrophe.
 */
async function search(firstName = "Joan", dateOfBirth = "15/07/1968"): Promise<void> {
  await field("First Name").fill(firstName);
  await field("Surname").fill(" O’Farrow");
  await field("Date of birth").fill(dateOfBirth);
  await press("Search for patient");
}

test("a number that the register can't be asked about leads to the patient's details", async () => {
  const { getState } = await open({});
  // No button is pressed: filling in the complete number is enough to start the look-up.
  await field("NHS number").fill("9434765919");
  expect(onLookUp).toHaveBeenCalledExactlyOnceWith("9434765919", expect.any(Function));

  // The look-up is a spy, so the test takes the callback from its second argument and calls it, as
  // the owner of the panel would when the register can't be reached.
  const [[, reportApiError]] = onLookUp.mock.calls as [[string, () => void]];
  reportApiError();
  await expect.element(dialog()).toHaveTextContent("Unable to connect to NHS Personal Demographics Service.");
  await press("add patient details manually");
  await expect.element(dialog()).not.toBeInTheDocument();
  const creation = getState().getIn(["livecall", "newCall", "showPatientCreationModal"]);
  // This comes from the panel's default for `onCreatePatientManually`, as `open` passes none.
  expect(creation).toEqual(persist({ nhsNumber: null, skipSearch: true }));
});

const JOAN: PdsPatient = { nhsNumber: "9000000319", firstName: "Joan", surname: "Farrow", birthday: "1968-07-15" };
/**
 * Differs from Joan in number and first name, and the `sensitive` mark lets the test see her
 * address masked.
 */
const JOANNA: PdsPatient = { ...JOAN, nhsNumber: "9000000297", firstName: "Joanna", address: "1 Row", sensitive: "R" };

// The first row lists Joanna before Joan, so taking simply the first patient would fail. The
// second has no settled number, and the single entry decides.
test.each([
  ["the number that the register settled on", { nhsNumber: JOAN.nhsNumber, patients: [JOANNA, JOAN] }],
  ["the only patient", { patients: [JOAN] }],
])("a search by details goes on with %s", async (_case, answer) => {
  const { requests } = await open({ "get /pds/findPatients": answer }, { defaultSearchType: "details" });
  await search();
  await expect.poll(() => onSelect.mock.calls).toEqual([[{ nhsNumber: JOAN.nhsNumber }]]);
  // The date typed as 15/07/1968 has to reach the server as 19680715.
  expect(requests).toMatchObject([[expect.any(String), { firstName: "Joan", surname: " O'Farrow", dob: "19680715" }]]);
});

test("of several patients the referrer chooses one", async () => {
  await open({ "get /pds/findPatients": { patients: [JOANNA, JOAN] } }, { defaultSearchType: "details" });
  // Two letters before the asterisk are enough for a search, while the single one in "J*" further
  // down is refused.
  await search("Jo*");
  await expect.element(page.getByRole("button", { name: "Joanna" })).toHaveTextContent("Address: **** ***");
  // Checked once the list is visible, so the answer has arrived and nobody was selected without
  // the referrer.
  expect(onSelect).not.toHaveBeenCalled();
  await page.getByRole("button", { name: "Joan Farrow" }).click();
  expect(onSelect.mock.calls).toEqual([[{ nhsNumber: JOAN.nhsNumber }]]);
  await expect.element(dialog()).not.toBeInTheDocument();
});

test.each([
  ["finds nobody", { patients: [] }],
  ["is refused", failure(404)],
])("a search by details that %s says so", async (_case, answer) => {
  await open({ "get /pds/findPatients": answer }, { defaultSearchType: "details" });
  await search();
  await expect.element(dialog()).toHaveTextContent("We couldn't find a patient with those details on the system.");
});

test("a search by details that gets no answer offers no second record of the patient", async () => {
  const { getState } = await open({ "get /pds/findPatients": failure(503) }, { defaultSearchType: "details" });
  await search();
  // Waiting for the error first gives the next line its meaning: without it the dialog could be
  // absent merely because the answer was still on its way.
  await expect.poll(() => getState().getIn(["ui", "showErrorMessage"])).toBeTruthy();
  await expect.element(dialog()).not.toBeInTheDocument();
});

test.each([
  ["the referrer has turned to another search", () => press("search by NHS number.")],
  ["another case has begun", claimWizard],
])("an answer changes nothing once %s", async (_case, leave) => {
  // The answer is held back until `give` is called, so the test can leave the search while the
  // request is still open.
  const { answer, give } = laterAnswer();
  await open({ "get /pds/findPatients": () => answer }, { defaultSearchType: "details" });
  await search();
  await leave();
  give({ patients: [JOAN] });
  // There is nothing to poll for when nothing should happen, so a late answer gets 50 milliseconds
  // to show an effect.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(onSelect).not.toHaveBeenCalled();
  await expect.element(dialog()).not.toBeInTheDocument();
});

test("whoever turns to a search by details waits for no look-up any more", async () => {
  await open({ "get /pds/findPatients": { patients: [] } });
  // A claim returns a function that tells whether it still holds. The test claims as an earlier
  // look-up would and sees it lose to the panel.
  const isAwaited = claimWizard();
  await press("Search by patient details.");
  expect(isAwaited()).toBe(false);

  // A second claim, because the first is already lost: it shows that sending the search claims the
  // case as well, and not just the change of form.
  const isAwaitedNow = claimWizard();
  await search();
  expect(isAwaitedNow()).toBe(false);
});

// Each row spoils one detail and leaves the other valid, so that detail alone must stop the
// request. The impossible date needs the plain input, where it can be typed.
test.each([
  ["a name that stands for too many", "J*", "15/07/1968", false],
  ["no date of birth", "Joan", "", false],
  ["a typed date that doesn't exist", "Joan", "31/02/1968", true],
])("nobody is searched for with %s", async (_case, firstName, dateOfBirth, usePlainDateInput) => {
  const { requests } = await open({}, { defaultSearchType: "details", usePlainDateInput });
  await search(firstName, dateOfBirth);
  expect(requests).toEqual([]);
});

test("Tab leads from one detail to the next, and a date that can't be read stays until it is mended", async () => {
  tabToNextField();
  await open({}, { defaultSearchType: "details" });
  await field("First Name").click();
  // Typing with the keyboard instead of `fill` tests where Tab leads: each text lands in the right
  // field only if the focus has moved on.
  await userEvent.keyboard("Joan{Tab}Farrow{Tab}1/2/60");
  await expect.element(field("Surname")).toHaveValue("Farrow");
  await press("Search for patient");
  // The two-digit year is not guessed at. The text stays as typed and the field is marked invalid.
  await expect.element(field("Date of birth")).toHaveValue("1/2/60");
  await expect.element(field("Date of birth")).toBeInvalid();

  // With a full year, 1/2/1960 is read as day and month and written out as 01/02/1960 when the
  // field is left.
  await field("Date of birth").fill("1/2/1960");
  await userEvent.keyboard("{Tab}");
  await expect.element(field("Date of birth")).toHaveValue("01/02/1960");
  await expect.element(page.getByRole("button", { name: "Search for patient" })).toHaveFocus();
});

test("the recently viewed patients come three at a time", async () => {
  const recent = Array.from({ length: 5 }, (_, index) => ({
    fullName: `Patient ${index}`,
    dateOfBirth: "05/03/1975",
    patient: { nhsNumber: `900000000${index}` },
  }));
  // Always slices from the start, so more patients appear only if the panel asks again with a
  // higher `max`. `count` stays at five and tells it when there are no more.
  const page3 = ({ max }: { max: number }) => ({ patients: recent.slice(0, max), count: recent.length });
  await open({ "get /consultation/recentlyPatients": page3 });
  await page.getByRole("tab", { name: "Recently viewed" }).click();
  const entries = () => page.getByRole("listitem").elements().length;
  await expect.poll(entries).toBe(3);
  await press("Load more patients");
  await expect.poll(entries).toBe(5);
  // All five are shown, which equals `count`, so the button has to go.
  await expect.element(page.getByText("Load more patients")).not.toBeInTheDocument();
  await press("Patient 4");
  // A recently viewed patient goes through the look-up by number, without the callback for an
  // unreachable register.
  expect(onLookUp.mock.calls).toEqual([["9000000004"]]);
});

// The same two outcomes for both kinds of search: the cursor moves from an ordinary field into the
// search, but stays in a field of an open modal dialog.
test.each([
  ["number", "Search patients", "NHS number"],
  ["details", "Search patients", "First Name"],
  ["number", "Notes", "Notes"],
  ["details", "Notes", "Notes"],
] as const)("a search by %s that appears while somebody writes in %s leaves the cursor in %s", async (...row) => {
  const [defaultSearchType, former, next] = row;
  await page.viewport(1280, 800);
  await render(
    <>
      <input aria-label="Search patients" />
      <div role="dialog" aria-modal="true" aria-label="Video consultation">
        <textarea aria-label="Notes" />
      </div>
    </>,
  );
  // The focus has to be set before the panel is rendered, since the test is about what its
  // appearance does to the cursor.
  await field(former).click();
  await open({}, { defaultSearchType });
  // The search by details is loaded on demand, so the focus is judged only once its button is
  // visible.
  await expect.element(page.getByRole("button", { name: "Search for patient" })).toBeVisible();
  await expect.element(field(next)).toHaveFocus();
});
