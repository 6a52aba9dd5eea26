/*
 * Runs the organisation actions against a store whose server answers are set per address, and
 * checks what the user state holds, which requests went out and which page was opened. An answer
 * is either a fixed value or a function that hands out the next one of a queue, so the order of
 * the dispatches decides which answer each request gets. Pages are opened through a stubbed window
 * that has nothing but a location with a spy, shared by the tests and emptied after each.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { failure, laterAnswer, startWith } from "../fixture";
import { UserActions } from ".";

const {
  FetchOrganisations,
  FetchOrganisationsDetails,
  PromptForOrganisation,
  RefreshOrganisations,
  SelectPractice,
  SelectService,
} = UserActions.Actions;

/**
 * North comes with the service and again as a group of its own, South only with the practice Elm,
 * and Oak has no group. The expected names, North and South, thus show that groups are gathered
 * from the organisations too, each once.
 */
const LISTS = {
  managingServices: [{ id: 5, name: "Skin", parentCcgDetails: "North" }],
  managingPractices: [
    { id: 1, name: "Elm", parentCcgDetails: { name: "South" } },
    { id: 2, name: "Oak", parentCcgDetails: null },
  ],
  managingCcgs: [{ id: 9, name: "North" }],
};

const assign = vi.fn();

beforeEach(() => {
  vi.spyOn(console, "error").mockReturnValue();
  vi.stubGlobal("window", { location: { assign } });
});

afterEach(() => {
  // The calls of assign have to go as well: the tests compare its whole list of calls, and would
  // otherwise find those of the tests before.
  vi.unstubAllGlobals();
  vi.clearAllMocks();
});

test("the names of all commissioning groups are those of the last complete list", async () => {
  // The first request gets the complete lists, and each later one gets lists without any group.
  const answer = vi
    .fn()
    .mockReturnValue({ ...LISTS, managingCcgs: [] })
    .mockReturnValueOnce(LISTS);
  const { dispatch, getState, requests } = startWith({ "get /user/organisations": answer });
  const groups = () => getState().getIn(["user", "allCcgs"])?.toArray();

  await dispatch(FetchOrganisations());
  expect(groups()).toEqual(["North", "South"]);

  // Keywords and a type make this a narrowed listing. Its empty managingCcgs empties the groups on
  // offer, but the gathered names stay.
  await dispatch(FetchOrganisations({ keywords: "elm", ccgs: ["North", "South"], type: "practice" }));
  expect(groups()).toEqual(["North", "South"]);
  expect(getState().getIn(["user", "switchableCcgs"])?.size).toBe(0);
  expect(requests[1]?.[1]).toEqual({ simpleData: true, keywords: "elm", ccgs: "North,South", type: "practice" });
});

test("the chooser opens with the former lists when the new ones do not come, unless these answer a search", async () => {
  // In this order: the lists for showAll, a failure for the first prompt, the lists for the
  // search, a failure for the second prompt.
  const answers: unknown[] = [LISTS, failure(500), LISTS, failure(500)];
  const { dispatch, getState } = startWith({ "get /user/organisations": () => answers.shift() });
  const practices = () => getState().getIn(["user", "switchablePractices"])?.size;
  const prompt = { defaultType: "service", cancellable: true } as const;
  await dispatch(FetchOrganisations({ showAll: true }));
  await dispatch(PromptForOrganisation(prompt));
  expect(getState().getIn(["user", "promptForOrganisation"])?.toObject()).toEqual(prompt);
  expect(practices()).toBe(2);

  // The prompt has no keywords, so what was found for these is no answer to it; when its own
  // request fails, the chooser opens empty.
  await dispatch(FetchOrganisations({ keywords: "elm tree" }));
  await dispatch(PromptForOrganisation(prompt));
  expect(practices()).toBe(0);
});

test("a refresh asks for what is listed, and takes nothing from a search on its way", async () => {
  const search = laterAnswer();
  // Three answers for four dispatches: the second refresh must not send a request of its own.
  const answers: unknown[] = [LISTS, LISTS, search.answer];
  const { dispatch, requests } = startWith({ "get /user/organisations": () => answers.shift() });
  await dispatch(FetchOrganisations({ keywords: "elms" }));
  await dispatch(RefreshOrganisations());
  const searching = dispatch(FetchOrganisations({ keywords: "oaks" }));
  // This has to settle while the search is still unanswered, since the answer is given only on the
  // next line.
  await dispatch(RefreshOrganisations());
  search.give(LISTS);
  await searching;
  expect(requests.map(([, fields]) => (fields as { keywords: string }).keywords)).toEqual(["elms", "elms", "oaks"]);
});

test("whoever has to choose goes on with their search when they are asked to choose again", async () => {
  const { dispatch, getState, requests } = startWith({ "get /user/organisations": LISTS });
  await dispatch(PromptForOrganisation({ defaultType: "practice" }));
  // A type means that the user has picked a kind, so this prompt is carried out although one that
  // can't be cancelled is open.
  await dispatch(PromptForOrganisation({ defaultType: "service", type: "service" }));
  await dispatch(FetchOrganisations({ keywords: "skin", type: "service" }));
  // Without a type this only refreshes: the request repeats the search for "skin", and defaultType
  // stays "service" from the prompt before.
  await dispatch(PromptForOrganisation({ defaultType: "practice" }));
  expect(requests.at(-1)?.[1]).toMatchObject({ keywords: "skin", type: "service" });
  expect(getState().getIn(["user", "promptForOrganisation"])?.get("defaultType")).toBe("service");
});

// The ampersand in the id shows that it is encoded for the address: "a&b" becomes "a%26b". The
// system's page takes no id.
test.each([
  ["practice", { isDoctor: true }, "/doctor?id=a%26b"],
  ["practice", { isDoctorAssistant: true }, "/doctor?id=a%26b"],
  ["practice", { isAdmin: true }, "/practices?id=a%26b"],
  ["service", { isSpecialist: true }, "/specialist?id=a%26b"],
  ["service", { isAdmin: true }, "/services?id=a%26b"],
  ["ccg", {}, "/ccgs?id=a%26b#/dashboard"],
  ["system", {}, "/users"],
])("a %s where the user is %o opens %s", async (type, role, address) => {
  const { dispatch } = startWith({ "post /user/organisationDetails": { id: "a&b", ...role } });
  await dispatch(FetchOrganisationsDetails({ type, id: "a&b" }));
  expect(assign.mock.calls).toEqual([[address]]);
});

test("an organisation without a page says so", async () => {
  const { dispatch, getState } = startWith({ "post /user/organisationDetails": { id: 3 } });
  await dispatch(FetchOrganisationsDetails({ type: "hospital", id: 3 }));
  expect(assign).not.toHaveBeenCalled();
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(
    "You do not have permission to access this organisation.hospital",
  );
});

test("choosing an organisation makes it current; the phone application's pages are told nothing more", async () => {
  const { dispatch, getState, requests } = startWith({
    "get /user/organisations": LISTS,
    "post /user/setCurrentPractice": { success: true },
    "post /user/setCurrentManagingService": { success: true },
  });
  await dispatch(PromptForOrganisation({}));

  await dispatch(SelectPractice({ id: 1, role: "working" }));
  // From here on the page counts as the phone application: addresses become files next to the
  // page, and the view of the second choice is left out.
  vi.stubGlobal("PLATFORM", { phoneShell: {} });
  await dispatch(SelectPractice({ id: 2, role: "working", view: "/reports/12" }));
  await dispatch(SelectService({ id: 5, role: "managing" }));

  // The first request is the one for the lists that the prompt has sent.
  expect(requests.slice(1)).toEqual([
    ["post /user/setCurrentPractice", { practiceId: 1 }],
    ["post /user/setCurrentPractice", { practiceId: 2 }],
    ["post /user/setCurrentManagingService", { departmentId: 5 }],
  ]);
  expect(assign.mock.calls).toEqual([["/doctor?id=1"], ["./doctor.html"], ["./specialist.html"]]);
  expect(getState().getIn(["user", "promptForOrganisation"])).toBeNull();
});

test("an organisation that the server refuses leaves the chooser open", async () => {
  // The refusal is thrown before the chooser is told to close and before a page is opened, so
  // neither happens.
  const { dispatch, getState } = startWith({
    "get /user/organisations": LISTS,
    "post /user/setCurrentPractice": failure(403),
  });
  await dispatch(PromptForOrganisation({}));
  await dispatch(SelectPractice({ id: 1, role: "working" }));
  expect(assign).not.toHaveBeenCalled();
  expect(getState().getIn(["user", "promptForOrganisation"])).not.toBeNull();
});
