/*
 * Drives the step for choosing a service, pathway and triage hub in a real browser page, and
 * checks what it hands to its parent. Wizard ties the component to a store, answers each form
 * request at once and records calls in three mocks shared by the tests. openStep fills that store
 * and renders the step. The tests then press, search and type as a user would, and compare the
 * recorded calls with the expected choice. One test opens the whole wizard instead and looks at
 * the requests it sends.
 */
import dayjs from "dayjs";
import { type ReactElement, useSyncExternalStore } from "react";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import { Dialogs } from "../../../../common/components/dialogs/Dialogs";
import type { ServiceChoice } from "../../../../common/records/cases/NewCall";
import type { ReferralForm } from "../../../../common/records/forms/ReferralForm";
import type { PathwayOffer, ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import { storeAfter } from "../../../reducers/fixture";
import { openWizard } from "../CreateCaseWizard/fixture";
import { SelectServiceStepTwo } from ".";

// The other addresses stay as they are; only the one for pictures is replaced.
vi.mock("../../../../common/utils/files/fileAddresses", async (original) => ({
  ...(await original<object>()),
  // The picture is held in the address itself, so showing a triage hub or a map needs no request.
  pictureAddress: () => 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100"/>',
}));

/**
 * Spread into a pathway, this makes the step ask for a reason, which is why the ways through those
 * pathways type a text first.
 */
const ASKING = { promptForSelectionReason: true, promptForSelectionReasonText: "What makes you think so?" };
const DEMO = { id: 223, name: "One Stop Veins Clinic Referral" };
/**
 * Its id differs from that of INPUT_FORM, so a test can tell the form of the offer from the
 * fetched one.
 */
const VEINS_FORM: ReferralForm = { id: 90, name: "Veins", fields: [] };

/**
 * The pathways differ in what has to happen after they are picked: no triage hubs, several, a
 * single one, a single one with a map, and two between which the navigator helps to choose.
 */
const PATHWAYS: PathwayOffer[] = [
  { id: 21, name: "Heart failure", supportsMail: true, triageHubs: null, ...ASKING },
  { id: 22, name: "Chest pain", triageHubs: [{ id: 221, name: "Adults" }, { id: 222, name: "Children" }, DEMO] },
  { id: 23, name: "Palpitations", triageHubs: [{ id: 231, name: "Rhythm clinic" }] },
  {
    id: 24,
    name: "Swollen legs",
    map: { id: 7 },
    hotspots: [
      { x: 10, y: 10, width: 80, height: 30, type: "TriageHub", triageHub: { id: 241, name: "Leg clinic" } },
      { x: 10, y: 50, width: 80, height: 30, type: "Information", content: "<b>Raise</b> the legs" },
    ],
    ...ASKING,
    triageHubs: [{ id: 241, name: "Leg clinic" }],
  },
  {
    id: 25,
    name: "Painful knee",
    triageHubs: [
      { id: 251, name: "Refer to MSK Triage" },
      { id: 252, name: "A&E Referral" },
    ],
  },
];
/**
 * Allergy has no pathways and is a choice by itself, while Cardiology only leads to its pathways.
 */
const SERVICES: ServiceOffer[] = [
  { id: 1, name: "Allergy", hospitalName: "Northmoor", supportsMail: true, pathways: null },
  {
    id: 2,
    name: "Cardiology",
    hospitalName: "Northmoor",
    supportsMail: true,
    inputForm: VEINS_FORM,
    pathways: PATHWAYS,
  },
];

/**
 * The answer to every form request in Wizard, whatever ids were asked for.
 */
const INPUT_FORM: ReferralForm = { id: 91, name: "Referral", fields: [] };
/**
 * A single required question, so one typed text is enough to get past this form.
 */
const PRESCREEN_FORM: ReferralForm = {
  id: 92,
  name: "Before you refer",
  fields: [{ id: 5, name: "Since when?", componentType: "Text", required: true, valueField: "textValue" }],
};
/**
 * The typed answer is expected twice, as value and under the name given by valueField, here
 * textValue. Further keys of the field are left open.
 */
const FILLED_IN = {
  ...PRESCREEN_FORM,
  fields: [expect.objectContaining({ id: 5, value: "May", textValue: "May" })],
};

type WizardProps = { store: ReturnType<typeof storeAfter>; prescreenForm: ReferralForm | null };

const onFetch = vi.fn();
const onSelect = vi.fn();
const onWrite = vi.fn();

/**
 * Stands in for the parent of the step. Choosing a hospital, the navigator and the map go through
 * the store and come back as props, whereas a final choice is only recorded and moves nothing on.
 */
function Wizard({ store: { subscribe, getState, dispatch, tell }, prescreenForm }: WizardProps): ReactElement {
  // Without this subscription the page would not follow what the callbacks below tell the store.
  const state = useSyncExternalStore(subscribe, getState);
  return (
    <>
      <SelectServiceStepTwo
        newCall={state.getIn(["livecall", "newCall"])}
        navigator={state.get("navigator")}
        user={state.get("user")}
        busy={false}
        dispatch={dispatch}
        onFetchSpecialityForm={({ callback, ...ids }) => {
          // The callback has been taken out, so the recorded calls hold plain ids that can be
          // compared.
          onFetch(ids);
          // Answers within the same call. A prescreenForm of null means that there are no
          // questions to put before the choice.
          callback({ inputForm: INPUT_FORM, prescreenForm });
        }}
        onSpecialitySelected={onSelect}
        onSelectedSpecialityStraightForMail={onWrite}
        onSelectedHospital={(provider) => tell({ type: "SelectedHospital", args: provider })}
        onShowNavigator={(pathway) => tell({ type: "ShowNavigator", args: pathway })}
        onShowTriagehubMap={(pathway) => tell({ type: "ShowTriagehubMap", args: pathway })}
        onHideTriagehubMap={() => tell({ type: "HideTriagehubMap" })}
      />
      <Dialogs store={state} dispatch={dispatch} />
    </>
  );
}

type Opening = {
  specialities?: ServiceOffer[];
  prescreenForm?: ReferralForm | null;
  /**
   * A choice already in the store when the step opens, as after coming back to it.
   */
  former?: ServiceChoice;
  isAssistant?: boolean;
};

/**
 * Without arguments this opens both services for a doctor, with no questions to answer and nothing
 * chosen before.
 */
async function openStep({ specialities = SERVICES, prescreenForm = null, former = {}, isAssistant }: Opening = {}) {
  const patient = { nhsNumber: "9434765919", firstName: "Ada", surname: "Kent" };
  // The offers are told before the former choice, because its ids refer to them.
  const store = storeAfter(
    { type: "FetchedHospitalSpecialities", args: { specialities, patient } },
    { type: "FetchedHospitals" },
    { type: "SelectedSpeciality", args: former },
  );
  // The assistant flag belongs to the practice, not to the user. The id 3 has to match
  // currentPracticeId below, or the flag would sit on a practice that isn't the current one.
  const practices = [{ id: 3, name: "Elm Surgery", isDoctorAssistant: isAssistant }];
  store.dispatch({ type: "UserFetched", args: { user: { id: 7, practices }, currentPracticeId: 3 } });
  await render(<Wizard store={store} prescreenForm={prescreenForm} />);
}

// The mocks live as long as the file does, so calls left from one test would break the counts in
// the next.
beforeEach(() => {
  vi.clearAllMocks();
});

/**
 * A name matches as part of a longer one, as needed for cards whose buttons also hold contact
 * lines. Of several matches the last in the document is taken, such as a button in a dialog rather
 * than one in the page before it.
 */
const press = async (...names: string[]): Promise<void> => {
  // The clicks wait for one another, since a button may appear only after the one before it was
  // pressed.
  for (const name of names) await page.getByRole("button", { name }).last().click();
};
/**
 * Enter takes the option that the search has made active, so the name should be specific enough to
 * bring the wanted one first.
 */
const find = async (name: string): Promise<void> => {
  await page.getByRole("combobox").fill(name);
  await userEvent.keyboard("{Enter}");
};
/**
 * Serves both the reason for a pathway and the question of the prescreen form. Each is a dialog
 * with one text box and a Next button.
 */
const type = async (text: string): Promise<void> => {
  await page.getByRole("dialog").getByRole("textbox").fill(text);
  await press("Next");
};

/** Whatever isn't named is cleared. */
const selected = (choice: ServiceChoice): ServiceChoice => ({
  specialityName: choice.specialityId === 1 ? "Allergy" : "Cardiology",
  pathwayId: null,
  pathwayName: null,
  triageHubId: null,
  triageHubName: null,
  selectFrom: undefined,
  inputForm: INPUT_FORM,
  prescreenForm: null,
  pathwaySelectionReason: null,
  ...choice,
});

const ALLERGY = { specialityId: 1 };
const HEART_FAILURE = { specialityId: 2, pathwayId: 21, pathwayName: "Heart failure" };
const CHEST_PAIN = { specialityId: 2, pathwayId: 22, pathwayName: "Chest pain" };
const ADULTS = { ...CHEST_PAIN, triageHubId: 221, triageHubName: "Adults" };

/**
 * One way through the step: what the user does, which forms are requested meanwhile, and the
 * choice that comes out.
 */
type Way = {
  prescreen?: true;
  go: () => Promise<void>;
  /**
   * In the order of the requests, with null for a level that isn't chosen yet. A way with two
   * entries asks for the pathway first and for the triage hub after it.
   */
  fetched: [service: number, pathway: number | null, triageHub: number | null][];
  selection: ServiceChoice;
};

/**
 * The key becomes the start of the test's title. The selection names only what differs from the
 * defaults in selected.
 */
const WAYS: Record<string, Way> = {
  "the card of a service without pathways": {
    prescreen: true,
    // The card has no pathways to open, so the first press is already the choice and the question
    // follows.
    go: async () => {
      await press("Allergy");
      await type("May");
    },
    fetched: [[1, null, null]],
    selection: { ...ALLERGY, prescreenForm: FILLED_IN },
  },
  "a pathway on a card": {
    // The first press only opens the card. Heart failure has no triage hubs, so it is chosen
    // directly, but it asks for a reason.
    go: async () => {
      await press("Cardiology", "Heart failure");
      await type("Breathless");
    },
    fetched: [[2, 21, null]],
    selection: { ...HEART_FAILURE, pathwaySelectionReason: "Breathless" },
  },
  "a triage hub on a card": {
    prescreen: true,
    // Pressing the pathway requests nothing, as it only shows its hubs. The single request comes
    // with the hub, and selectFrom records that it was picked on a card.
    go: async () => {
      await press("Cardiology", "Chest pain", "Adults");
      await type("May");
    },
    fetched: [[2, 22, 221]],
    selection: { ...ADULTS, selectFrom: "collapse", prescreenForm: FILLED_IN },
  },
  "the search for a service": {
    prescreen: true,
    go: async () => {
      await find("Allergy");
      await type("May");
    },
    fetched: [[1, null, null]],
    selection: { ...ALLERGY, prescreenForm: FILLED_IN },
  },
  "the search for a pathway without triage hubs": {
    // Lower case and the blank at the end must not keep the search from finding the pathway.
    go: async () => {
      await find("heart ");
      await type("Breathless");
    },
    fetched: [[2, 21, null]],
    selection: { ...HEART_FAILURE, pathwaySelectionReason: "Breathless" },
  },
  "the search for a pathway with one triage hub": {
    // The only triage hub is taken without asking, so the one request already names hub 231.
    go: () => find("Palpitations"),
    fetched: [[2, 23, 231]],
    selection: {
      specialityId: 2,
      pathwayId: 23,
      pathwayName: "Palpitations",
      triageHubId: 231,
      triageHubName: "Rhythm clinic",
    },
  },
  "the search for a pathway with one triage hub and a map": {
    // A map keeps the single hub from being taken by itself. The reason comes first, then the map,
    // on which the hub has to be pressed.
    go: async () => {
      await find("Swollen legs");
      await type("Both sides");
      await press("More information");
      await expect.element(page.getByText("Raise the legs")).toBeVisible();
      // Reading an information spot is not a choice.
      expect(onSelect).not.toHaveBeenCalled();
      // OK closes the information, which makes the hub on the map reachable again.
      await press("OK", "Leg clinic");
    },
    fetched: [
      [2, 24, null],
      [2, 24, 241],
    ],
    selection: {
      specialityId: 2,
      pathwayId: 24,
      pathwayName: "Swollen legs",
      triageHubId: 241,
      triageHubName: "Leg clinic",
      pathwaySelectionReason: "Both sides",
    },
  },
  "the search for a pathway with several triage hubs, and its list": {
    prescreen: true,
    // The list of hubs opens after a first request for the pathway alone. The second request
    // follows the hub, and selectFrom is now "search".
    go: async () => {
      await find("Chest pain");
      await press("Adults");
      await type("May");
    },
    fetched: [
      [2, 22, null],
      [2, 22, 221],
    ],
    selection: { ...ADULTS, selectFrom: "search", prescreenForm: FILLED_IN },
  },
  "the pathway navigator": {
    prescreen: true,
    // The navigator leads to a hub by questions. Its choice carries the prescreen form as it was
    // fetched, without answers, and no question dialog is filled in here.
    go: async () => {
      await find("Painful knee");
      await press("Help me choose");
      // No to the first question and Yes to the second lead to hub 252, the second of the pathway.
      for (const index of [0, 1]) {
        const question = page.getByRole("dialog").last().getByRole("group").nth(index);
        await question.getByRole("radio", { name: index === 0 ? "No" : "Yes" }).click();
      }
      await press("Go");
    },
    fetched: [
      [2, 25, null],
      [2, 25, 252],
    ],
    selection: {
      specialityId: 2,
      pathwayId: 25,
      pathwayName: "Painful knee",
      triageHubId: 252,
      triageHubName: "A&E Referral",
      prescreenForm: PRESCREEN_FORM,
    },
  },
};

test.each(Object.entries(WAYS))("%s leads to a choice", async (_way, { prescreen, go, fetched, selection }) => {
  // Without prescreen this passes undefined, which openStep's default turns into null.
  await openStep({ prescreenForm: prescreen && PRESCREEN_FORM });
  await go();
  // Polls because the choice arrives some time after the last click. The strict comparison also
  // wants keys that are undefined, such as selectFrom, to be present, and the outer list allows
  // one call only.
  await expect.poll(() => onSelect.mock.calls).toStrictEqual([[selected(selection)]]);
  expect(onFetch.mock.calls).toEqual(
    fetched.map(([specialityId, pathwayId, triageHubId]) => [{ specialityId, pathwayId, triageHubId }]),
  );
  // Writing at once is a path of its own, and an ordinary choice must not take it as well.
  expect(onWrite).not.toHaveBeenCalled();
});

// The map has to take up the step back itself. The search box still being there shows that the
// step stayed open.
test("a step back closes the map of triage hubs, and not the case below it", async () => {
  await openStep();
  await find("Swollen legs");
  await type("Both sides");
  const hub = page.getByRole("button", { name: "Leg clinic" });
  await expect.element(hub).toBeVisible();
  // The browser goes back asynchronously, so the next expectation has to retry until the map is
  // gone.
  window.history.back();
  await expect.element(hub).not.toBeInTheDocument();
  await expect.element(page.getByRole("combobox")).toBeVisible();
});

// This hub skips the form request and the usual choice. The result goes to the mail callback with
// form 90 from the service, not with the fetched form 91.
test("a demonstration hub is written to at once, with the form of its offer", async () => {
  await openStep();
  await find("Chest pain");
  await press(DEMO.name);
  const { id: triageHubId, name: triageHubName } = DEMO;
  const selection = selected({ ...CHEST_PAIN, triageHubId, triageHubName, inputForm: VEINS_FORM });
  expect(onWrite.mock.calls).toStrictEqual([[selection]]);
  // The one request is for the pathway, made before its list of hubs opened. The hub adds none.
  expect(onFetch).toHaveBeenCalledOnce();
  expect(onSelect).not.toHaveBeenCalled();
});

// Needs the whole wizard, because the outcome is a request to the server that carries the
// clinician's id.
test("an assistant who has named no clinician does so at a demonstration hub, and the case is that clinician's", async () => {
  const CREATE = "post /consultation/createTextCase";
  const clinician = { id: 8, firstName: "Anne", surname: "Cole", fullname: "Anne Cole", email: "anne@nhs.test" };
  // Starts at step 2 with the pathway already chosen, so the list of hubs is there without a
  // search.
  const { requests } = await openWizard({
    newCall: { step: 2, specialities: SERVICES, ...CHEST_PAIN },
    user: { practices: [{ id: 3, name: "Elm Surgery", isDoctorAssistant: true }] },
    answers: {
      "get /api/admin/doctors/assistant": { items: [clinician] },
      [CREATE]: { call: { newCall: { id: 40 } }, folder: { id: 9 }, previousConsultations: { cases: [] } },
    },
  });
  await press(DEMO.name);
  await page.getByRole("combobox", { name: "Please select the clinician" }).fill("cole");
  await page.getByText("Anne Cole").click();
  // Confirming only settles the clinician. The hub has to be pressed again before the case is
  // created.
  await press("Confirm", DEMO.name);
  // Keeps every request that creates a case, of whatever kind, so the comparison also fails if a
  // second one is sent.
  const created = () => requests.filter(([name]) => name.startsWith("post /consultation/create"));
  await expect.poll(created).toEqual([[CREATE, expect.objectContaining({ triageHubId: DEMO.id, assignDoctorId: 8 })]]);
});

// Heart failure leaves a reason behind, and Allergy must arrive with pathwaySelectionReason null
// and no pathway.
test("what was said for one choice doesn't go with the next", async () => {
  await openStep();
  await press("Cardiology", "Heart failure");
  await type("Breathless");
  // The first choice has to be complete before the next press, or there would be no reason that
  // could be carried over.
  await expect.poll(() => onSelect.mock.lastCall?.[0].pathwaySelectionReason).toBe("Breathless");
  await press("Allergy");
  await expect.poll(() => onSelect.mock.lastCall).toStrictEqual([selected(ALLERGY)]);
});

// Only a hub picked from the list brings the list back. The second case differs from the first in
// selectFrom alone, and the third has a pathway with just one hub.
test.each([
  ["a list that was chosen from is there again", ADULTS, true],
  ["a card that was chosen from is left alone", { ...ADULTS, selectFrom: "collapse" }, false],
  ["a single triage hub is not chosen again", { specialityId: 2, pathwayId: 23, triageHubId: 231 }, false],
])("coming back, %s", async (_case, former, hasList) => {
  await openStep({ former });
  // Waits for the step to be drawn, since an expected count of 0 dialogs would also hold on an
  // empty page.
  await expect.element(page.getByRole("combobox")).toBeInTheDocument();
  await expect.poll(() => page.getByRole("dialog").elements()).toHaveLength(hasList ? 1 : 0);
  // Restoring what was on the screen must not count as choosing again.
  expect(onFetch).not.toHaveBeenCalled();
  expect(onSelect).not.toHaveBeenCalled();
});

/**
 * Open on all seven days until minute 1440, which is 24 times 60 and so the end of the day. The
 * tests therefore don't depend on when they run.
 */
const OPEN = { workingDays: ["Mon", "Tues", "Weds", "Thurs", "Fri", "Sat", "Sun"], workingHourToMins: 1440 };
/** Also when midnight passes meanwhile. */
const CLOSED = {
  ...OPEN,
  nonWorkingDays: [0, 1].map((days) => ({ date: dayjs().add(days, "day").format("YYYY-MM-DD") })),
};
/**
 * Takes calls but no mail, so the opening hours decide whether cases are taken, unless a test adds
 * supportsMail.
 */
const CALLS = { hospitalName: "Northmoor", supportsCall: true };

/**
 * The texts in the order of the page, read once without waiting, so the step must be rendered
 * before.
 */
const cards = (): string[] =>
  page
    .getByRole("listitem")
    .elements()
    .map((card) => card.textContent ?? "");

test("services that take no cases now come last, and can't be chosen", async () => {
  await openStep({
    specialities: [
      { id: 1, name: "Allergy", ...CALLS, ...CLOSED },
      { id: 2, name: "Cardiology", ...CALLS, ...OPEN },
      { id: 3, name: "Burns", ...CALLS, ...CLOSED, supportsMail: true },
    ],
  });
  // Burns is closed too, but it takes mail and so keeps its place by name before Cardiology.
  // Allergy would be first by name and comes last. The split cuts off the contact lines and leaves
  // the name.
  expect(cards().map((card) => card.split("Calls")[0])).toEqual(["Burns", "Cardiology", "Allergy"]);
  await expect.element(page.getByRole("button", { name: "Allergy" })).toBeDisabled();
  // Closed services are missing from the search altogether, so Enter has nothing to choose.
  await find("Allergy");
  await expect.element(page.getByText("No matching pathways found")).toBeVisible();
});

// Both services are open and take mail. Only allowAssistant sets them apart, and even with it the
// calls stay with GPs.
test("assistants get the services that they may write to", async () => {
  const specialities = [
    { id: 1, name: "Allergy", ...CALLS, ...OPEN, supportsMail: true },
    { id: 2, name: "Cardiology", ...CALLS, ...OPEN, supportsMail: true, allowAssistant: true },
  ];
  await openStep({ specialities, isAssistant: true });
  expect(cards()[0]).toContain("Service only available to GPs");
  expect(cards()[1]).toContain("Calls only available to GPs");
  await expect.element(page.getByRole("button", { name: "Allergy" })).toBeDisabled();
  // The service can't be picked by an assistant, so Enter requests no form. The same steps with
  // Cardiology then do, which shows that the search itself works.
  await find("Allergy");
  expect(onFetch).not.toHaveBeenCalled();
  await find("Cardiology");
  expect(onFetch).toHaveBeenCalledOnce();
});

test.each([
  ["a desktop has to wait for the next opening", 1280, false],
  ["a phone goes on", 390, true],
])("with the questions of a service that is closed to calls, %s", async (_case, width, goesOn) => {
  await page.viewport(width, 800);
  // Registered before anything can fail, so the later tests get the usual size back in either
  // case.
  onTestFinished(() => page.viewport(414, 896));
  // With hasPrescreenForm the card can be pressed although the service is closed and takes only
  // calls. Without it, the same service is disabled in the test of closed services.
  const specialities = [{ id: 1, name: "Allergy", ...CALLS, ...CLOSED, hasPrescreenForm: true }];
  await openStep({ specialities, prescreenForm: PRESCREEN_FORM });
  await press("Allergy");
  await expect.element(page.getByText(/^Call direct is next available from /)).toBeVisible();
  // At width 1280 the button is disabled until the next opening; at 390 it can be pressed.
  expect(page.getByRole("button", { name: "Next" }).element()).toHaveProperty("disabled", !goesOn);
});

// The two hubs differ in that one has roles. The clinic is held back by the closed service, while
// the registrar is not.
test("a triage hub with roles of its own is reached while its service is closed", async () => {
  await page.viewport(1280, 800);
  onTestFinished(() => page.viewport(414, 896));
  const onCall = { id: 111, name: "Registrar on call", supportsCall: true, roles: [{ id: 2, name: "Registrar" }] };
  const clinic = { id: 112, name: "Clinic", supportsCall: true };
  const pathways = [{ id: 11, name: "Chest pain", triageHubs: [onCall, clinic] }];
  const service = { id: 1, name: "Cardiology", ...CALLS, ...CLOSED, hasPrescreenForm: true, pathways };
  await openStep({ specialities: [service], prescreenForm: PRESCREEN_FORM });
  await press("Cardiology", "Chest pain", "Clinic");
  await expect.element(page.getByRole("button", { name: "Next" })).toBeDisabled();
  // Back closes the questions and leaves the card open, so the other hub can be pressed straight
  // away.
  await press("Back", "Registrar on call");
  await expect.element(page.getByText(/next available/)).not.toBeInTheDocument();
  await type("May");
  await expect.poll(() => onSelect.mock.lastCall?.[0].triageHubId).toBe(111);
});
