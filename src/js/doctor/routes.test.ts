/*
 * Checks which actions an address sets off when a HistoryRouter is built over the referrer's route
 * table. The first group of cases swaps dispatch for a recorder, so it sees how each handler
 * begins and in which order. The later tests let the routes work on a store from startReferrer and
 * look at the state and the address that result. In them, whatever a route reads from the state
 * has to be put there before the router is built.
 */
import { expect, test, vi } from "vitest";
import { HistoryRouter } from "../common/utils/pages/history";
import type { Dispatch, PlainAction } from "../common/utils/store/buildActions";
import { answerConfirmation, laterAnswer, startReferrer } from "./actions/fixture";
import { routes } from "./routes";

/** The pages that the addresses ask for never come: what an action does once it has begun is its own affair. */
const PAGES = Object.fromEntries(
  [
    "/consultation",
    "/consultation/case/12",
    "/consultation/patientDetail",
    "/patients",
    "/patients/consultations/5",
    "/patients/consultations/a%20b",
  ].map((address) => [`get ${address}`, laterAnswer().answer]),
);

// Each row is an address and the actions expected from it, in order; an entry of one element means
// an action without arguments. "#/emis/newcase/9434765919" lacks the second part that its pattern
// asks for, so it ends at Open like the empty address.
test.each<[address: string, ...actions: [name: string, args?: unknown][]]>([
  ["", ["Open"]],
  ["#/reports/12", ["Open"], ["OpenReport", { id: "12" }]],
  ["#/emis/newcase/9434765919/77", ["Cancel"], ["StartCaseFor", { nhsNumber: "9434765919", emisInitiatedCase: "77" }]],
  [
    "#/emis/assistantCase/9434765919/77",
    ["Open"],
    ["FetchNHSNumberDetailByWizard", { nhsNumber: "9434765919", emisInitiatedCase: "77" }],
  ],
  ["#/eers/a%2Fb", ["OpenUseKey"]],
  ["#/emis/newcase/9434765919", ["Open"]],
  ["#/consultations/drafts", ["FetchMessages", { period: "drafts", offset: 0 }]],
  ["#/patients", ["FetchPatients", { offset: 0 }]],
  ["#/patients/a%20b", ["FetchPatient", { id: "a b", caseType: "AllTypes" }]],
  [
    "#/patientsReport/5/12",
    ["FetchPatient", { id: "5", history: "/patientsReport/5/12", caseType: "AllTypes" }],
    ["OpenReport", { id: "12" }],
  ],
  ["#/documents", ["UpdateSearchFields", { keyword: null }], ["ShowImages", { keyword: null }]],
  [
    "#/documents/9434765919/EMIS/8",
    ["ShowImages", { keyword: "9434765919", emisPatientNumber: "8", embeddedConnection: "EMIS", lockSearch: true }],
  ],
  [
    "#/documents/9434765919/SystmOne/",
    [
      "ShowImages",
      { keyword: "9434765919", emisPatientNumber: null, embeddedConnection: "SystmOne", lockSearch: true },
    ],
  ],
  ["#/learningzone/tutorial/2", ["ShowLearningZone", "tutorial"]],
])("the address %j is understood", (address, ...actions) => {
  const { getState } = startReferrer(PAGES, address);
  const begun: PlainAction[] = [];
  // This stands in for the dispatch that an action receives: plain objects are noted, while
  // functions are dropped without being run.
  const note = (action: unknown): unknown => typeof action === "object" && begun.push(action as PlainAction);
  // An action from the routes is itself a function, so it is run here with the recorder as its
  // dispatch.
  const dispatch = ((action: (dispatch: unknown, state: unknown) => unknown) => action(note, getState)) as Dispatch;
  new HistoryRouter(routes, { dispatch, getState });
  // An action without arguments becomes a list of one, since toEqual would tell ["Open"] from
  // ["Open", undefined] by their lengths.
  expect(begun.map(({ type, args }) => (args === undefined ? [type] : [type, args]))).toEqual(actions);
});

test.each(["#/app/newcase/9434765919", "#/eers/a%2Fb"])("%s leads away from a call that is still shown", (address) => {
  const store = startReferrer({ ...PAGES, "post /consultation/fetchPatientInfo": laterAnswer().answer }, address);
  // The call has to be in the state before the router is built, because the router acts on the
  // address at once.
  store.tell({ type: "RefreshedLiveCall", args: { call: { id: 80, type: "CALL", status: "ASSIGNED" } } });
  new HistoryRouter(routes, store);
  expect(store.getState().getIn(["livecall", "call"])).toBeFalsy();
});

test.each(["#/app/newvideo/9434765919", "#/emis/newphoto/9434765919/77", "#/app/newsms/9434765919"])(
  "%s leaves no number beside the case that its referrer goes on writing",
  async (address) => {
    const store = startReferrer({}, address);
    store.tell({ type: "SwitchStep", args: 5 });
    new HistoryRouter(routes, store);
    // The referrer declines to leave, so the request for the link's patient must not follow.
    await answerConfirmation(store, false);
    expect(store.getState().getIn(["livecall", "newCall", "step"])).toBe(5);
    // The address has changed although the referrer stayed, so the patient's number is no longer
    // in it.
    expect(store.location.hash).toBe("#/live");
  },
);

test("a link opens a text message to its patient", async () => {
  // The look-up never settles, which holds the test at the question itself.
  const lookUp = { "get /pds/getPatientDetailsByNHSNumber": new Promise(() => {}) };
  const store = startReferrer(lookUp, "#/app/newsms/9434765919");
  const user = { id: 7, username: "referrer@nhs.test" };
  // The route reads this permission from the state, so the user must be known before the router is
  // built.
  store.dispatch({ type: "UserFetched", args: { user, canUseExperimentalFeatures: true } });
  new HistoryRouter(routes, store);
  const question = { title: "Send a text message", nhsNumber: "9434765919", noConfirmation: true };
  // The letter is composed only after the promise of leaving the case has resolved, so the prompt
  // appears later than the constructor returns.
  await vi.waitFor(() =>
    expect(store.getState().get("ui").get("showNhsNumberPrompt")?.toObject()).toMatchObject(question),
  );
});

// No user has been fetched here, so the permission is absent, and the alert is dispatched without
// waiting for anything.
test("who may not write text messages is told so", () => {
  const store = startReferrer({}, "#/app/newsms/9434765919");
  new HistoryRouter(routes, store);
  expect(String(store.getState().getIn(["ui", "showErrorMessage"]))).toContain("The SMS feature is not enabled");
});
