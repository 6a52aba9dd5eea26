/*
 * Plays a manager who edits a service's configuration while colleagues change the same service on
 * a fake server. A test answers requests by their names, dispatches actions to the page, and
 * compares the requests sent, the node that is edited and the alerts. `start` loads the page
 * first, since a save without a tree sends nothing; `tell` then changes the server alone, so page
 * and server differ until the next fetch. The texts of `notify` gather in one list that outlives a
 * test, so whoever reads it empties it first.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { failure, laterAnswer } from "../../common/actions/fixture";
import { UIActions } from "../../common/actions/UIActions";
import type { PathwayRecord, ServiceRecord } from "../../common/records/services/ServiceRecord";
import { persist } from "../../common/utils/store/persistent";
import { nodeAt, pathwayPath, SERVICE_PATH, triageHubPath } from "../utils/configurationNode";
import { ADDRESS, CARDIOLOGY, startManager } from "./fixture";
import { ServiceActions } from "./ServiceActions";

const { CreateNewPathway, DeletePathway, DiscardConfigurationChanges, EditIntermediateService } =
  ServiceActions.Actions;
const { FetchService, SaveConfiguration } = ServiceActions.Actions;
const { SaveConfigurationNow, SaveIntermediateOutcome, SaveIntermediateService, SelectConfigurationEntity } =
  ServiceActions.Actions;
const { UpdateConfigurationFieldsAndSave, UpdatePathwaySortOrder, UpdateTriageHubSortOrder } = ServiceActions.Actions;

const notices: string[] = [];
// Vitest lifts this above the imports. That works because `notices` is touched only when `notify`
// is called, long after the list exists.
vi.mock("../../common/actions/notify", () => ({ notify: (_kind: string, text: string) => void notices.push(text) }));

/** A triage hub may have the id of its pathway. */
const MURMURS = {
  id: 1,
  name: "Murmurs",
  triageHubs: [
    { id: 1, name: "Adults" },
    { id: 2, name: "Children" },
  ],
};
const RHYTHM = { id: 2, name: "Rhythm" };
const VALVES = { id: 3, name: "Valves" };
/**
 * Positions and ids differ on purpose: `pathwayPath(1)` is Rhythm, whose id is 2, and its settings
 * go to `settingsOf(2)`. A mix-up of the two would reach another node.
 */
const PATHWAYS: PathwayRecord[] = [MURMURS, RHYTHM, VALVES];

const DONE = { success: true };
const SERVICE = `postJson ${ADDRESS}/settings`;
const settingsOf = (pathwayId: number): string => `postJson ${ADDRESS}/pathways/${pathwayId}/settings`;

/** The settings are open. A colleague's change reaches the server with `tell`, and the page with the next fetch. */
async function start(answers: Record<string, unknown> = {}) {
  // No element is found, so no dialog seems to be open and a delayed save may go out. The test
  // about dialogs puts its own stub in place of this one.
  vi.stubGlobal("document", { querySelectorAll: () => [] });
  // The answer to the fetch is a function that reads this variable anew, which is how a later
  // `tell` gets through to the page.
  let department: ServiceRecord = { ...CARDIOLOGY, canManageConfiguration: true, pathways: PATHWAYS };
  const accepted = Object.fromEntries([SERVICE, ...[1, 2, 3].map(settingsOf)].map((name) => [name, DONE]));
  // The answers of a test come last, so they replace the accepted saves and even the fetch. Where
  // the fetch is replaced, `tell` no longer has an effect on it.
  const page = startManager({ [`get ${ADDRESS}`]: () => ({ department }), ...accepted, ...answers });
  page.dispatch({ type: "SetCurrentView", args: "configuration" });
  await page.dispatch(FetchService());

  // A function, not a value: the state is read again at each call, so that it shows what has been
  // dispatched since.
  const configuration = () => page.getState().get("service").get("configuration");
  const edited = () => nodeAt(configuration().get("tree"), configuration().get("selectedKey"));
  // A save looks up the latest service before it sends anything. Those fetches are left out here,
  // so an empty list means that nothing was changed on the server.
  const sent = () => page.requests.filter(([name]) => !name.startsWith("get "));
  return {
    ...page,
    tell: (pathways: PathwayRecord[]) => {
      department = { ...department, pathways };
    },
    configuration,
    edited,
    sent,
    names: () => sent().map(([name]) => name),
    /** As long as this is true, nobody can edit anything. */
    isWithheld: () => configuration().get("saving") || configuration().get("isOutdated"),
    // Goes to the node that is selected. As long as a test has selected none, that is the service
    // itself, and the save goes to `SERVICE`.
    edit: (description: string) => page.dispatch(UpdateConfigurationFieldsAndSave({ description })),
  };
}

// The selection has to follow ids. In the second case Children is hub 1 of pathway 0; once Valves
// stands first, it is hub 1 of pathway 1, and the old path would lead into Valves, which has no
// hubs. When the hub is gone its pathway is edited, and when that is gone too, the service.
test.each([
  ["moved", pathwayPath(1), [VALVES, RHYTHM, MURMURS], "Rhythm"],
  ["moved with its pathway", triageHubPath(0, 1), [VALVES, MURMURS], "Children"],
  ["deleted", triageHubPath(0, 1), [VALVES, { ...MURMURS, triageHubs: [] }], "Murmurs"],
  ["deleted with its pathway", triageHubPath(0, 1), [RHYTHM], "Cardiology"],
])("a node that a colleague has %s is still the one that is edited, or else the one above it", async (...given) => {
  const [, path, pathways, name] = given;
  const { dispatch, tell, edited } = await start();
  dispatch(SelectConfigurationEntity(path));
  tell(pathways);
  await dispatch(FetchService());
  expect(edited()?.get("name")).toBe(name);
});

test("edits outlast a reload, and reach their own node wherever that stands by now", async () => {
  const { dispatch, tell, edit, sent, configuration, edited } = await start();
  dispatch(SelectConfigurationEntity(pathwayPath(1)));
  edit("Too fast");
  tell([VALVES, RHYTHM, MURMURS]);
  await dispatch(FetchService());
  expect(edited()?.get("description")).toBe("Too fast");
  // The callback runs after the answer to the save but before the service is fetched again, so
  // position 2 still means Valves there. The fetch then puts Valves first, and it has to stay
  // selected.
  await dispatch(SaveConfiguration(() => dispatch(SelectConfigurationEntity(pathwayPath(2)))));
  expect(sent()).toEqual([[settingsOf(2), { ...RHYTHM, description: "Too fast" }]]);
  // Chosen in the former order.
  expect(edited()?.get("name")).toBe("Valves");
  expect(configuration().get("hasChanges")).toBe(false);
});

// The choice is what the prompt is closed with: `false` takes the colleague's text, `true` the own
// one, and `null` gives up the save. Without a description in the third column, no request is
// expected.
test.each([
  ["keeps a colleague's", false, "Slow"],
  ["sends the own", true, "Too fast"],
  ["is taken back", null, undefined],
])("a save of what a colleague has changed, too, %s text once both were seen", async (_, choice, description) => {
  const { dispatch, getState, tell, edit, sent, configuration } = await start();
  dispatch(SelectConfigurationEntity(pathwayPath(1)));
  edit("Too fast");
  // The last two fields are new to the page. They must be in what is sent, since the node goes to
  // the server whole and would otherwise wipe them out.
  const latest = { ...RHYTHM, description: "Slow", signposting: "Send the ECG along.", supportsVideo: false };
  tell([VALVES, latest]);
  // Not awaited yet: the save can't end before the prompt is answered, which happens further down.
  const saving = dispatch(SaveConfigurationNow());
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
  // The message names the field, then the colleague's text, then the own one.
  expect(String(getState().getIn(["ui", "showPrompt", "message"]))).toMatch(/Description.*Slow.*Too fast/);
  expect(sent()).toEqual([]);
  await dispatch(UIActions.Actions.HidePrompt(choice));
  await saving;
  // Even when the colleague's text is kept, the save is sent, with "Slow" in it. Only `null` sends
  // nothing and leaves the edits as unsaved.
  expect(sent()).toEqual(description ? [[settingsOf(2), { ...latest, description }]] : []);
  expect(configuration().get("hasChanges")).toBe(choice === null);
});

test("of a list, a save changes only what was edited of its items", async () => {
  // The ids are the positions 0, 1 and 2, so Admit also shows that an id of 0 counts as an id.
  const [admit, book, call] = ["Admit", "Book", "Call"].map((name, id) => ({ id, name, hidden: false }));
  const [explain, discharge] = [
    { id: 3, name: "Explain" },
    { id: 4, name: "Discharge" },
  ];
  const rhythm = (...specialistOutcomes: unknown[]) => [{ ...RHYTHM, specialistOutcomes }] as PathwayRecord[];
  const { dispatch, tell, sent } = await start();
  tell(rhythm(admit, book, call, explain));
  await dispatch(FetchService());
  dispatch(SelectConfigurationEntity(pathwayPath(0)));
  // Compared with what was loaded, this hides Admit, removes Call and adds Refer, which has no id
  // yet. Book and Explain are untouched.
  const edited = [{ ...admit, hidden: true }, book, explain, { name: "Refer" }] as PathwayRecord["specialistOutcomes"];
  dispatch(UpdateConfigurationFieldsAndSave({ specialistOutcomes: edited }));
  // Meanwhile the colleague renames Admit, hides Book, removes Explain and adds Discharge.
  tell(rhythm({ ...admit, name: "Admit today" }, { ...book, hidden: true }, call, discharge));
  await dispatch(SaveConfigurationNow());
  // Both changes to Admit survive, as they concern different fields. Book is hidden because only
  // the colleague touched it. Call and Explain are gone, each removed by one of the two. The own
  // order comes first, and what the colleague has added follows it.
  const saved = [
    { ...admit, name: "Admit today", hidden: true },
    { ...book, hidden: true },
    { name: "Refer" },
    discharge,
  ];
  expect(sent()).toEqual([[settingsOf(2), { ...RHYTHM, specialistOutcomes: saved }]]);
});

test("a second save waits for the first, and whoever wants to go on from there does", async () => {
  const { answer, give } = laterAnswer();
  const { dispatch, edit, names, isWithheld } = await start({ [SERVICE]: () => answer });
  edit("Hearts");
  const goOn = vi.fn();
  // The second save finds the first one on its way and shares its promise; only its callback is
  // added to those that are called when the answer comes. Hence one request for both.
  const saves = [dispatch(SaveConfigurationNow()), dispatch(SaveConfiguration(goOn))];
  expect(isWithheld()).toBe(true);
  expect(goOn).not.toHaveBeenCalled();
  give(DONE);
  await Promise.all(saves);
  expect(names()).toEqual([SERVICE]);
  expect(goOn).toHaveBeenCalledOnce();
  expect(isWithheld()).toBe(false);
});

// A request can fail as such, or be answered with `success: false`. The second has no status of
// its own, so the message shows 0. In both cases the callback is left out, since it would take the
// writer away from edits that are not saved.
test.each([
  [500, failure(500)],
  [0, { success: false }],
])("a save that fails with %i keeps the edits and the node", async (status, answer) => {
  const { dispatch, edit, edited, configuration, alert, isWithheld } = await start({ [SERVICE]: answer });
  edit("Hearts");
  const goOn = vi.fn();
  await dispatch(SaveConfiguration(goOn));
  expect(alert()).toBe(`There was an error saving configuration [${status}]. Please try again later.`);
  expect(goOn).not.toHaveBeenCalled();
  expect(edited()?.get("description")).toBe("Hearts");
  expect(configuration().get("hasChanges")).toBe(true);
  expect(isWithheld()).toBe(false);
});

test("whoever asks for a save is told once it is done, and not when they only go on to another node", async () => {
  notices.length = 0;
  // One answer for each save, in this order. The failed one keeps its edits, so the second has
  // something to send without any more typing.
  const answers: unknown[] = [failure(500), DONE, DONE];
  const { dispatch, edit, configuration } = await start({ [SERVICE]: () => answers.shift() });
  edit("Hearts");
  await dispatch(SaveConfigurationNow());
  expect(notices).toEqual([]);
  await dispatch(SaveConfigurationNow());
  expect(notices).toEqual(["Changes saved"]);
  edit("Every heart");
  // With a callback the writer only wants to go on, so the save succeeds but the list of notices
  // stays at one.
  await dispatch(SaveConfiguration(() => dispatch(SelectConfigurationEntity(pathwayPath(0)))));
  expect(configuration().get("hasChanges")).toBe(false);
  expect(notices).toEqual(["Changes saved"]);
});

test.each([
  ["is done when the server has it", "Hearts", ["Changes saved"]],
  ["is still to do when it has not", "Every heart", []],
])("a save whose answer was lost %s", async (_, kept, told) => {
  notices.length = 0;
  // The server changes and then fails without a status, as if the answer had been lost on its way.
  // The page fetches the service again to find out: with "Hearts" there nothing is left to save,
  // so it counts as done. With "Every heart" the own text would still change something, so the
  // edits stay.
  const { dispatch, edit, tell, configuration } = await start({
    [settingsOf(2)]: () => {
      tell([{ ...RHYTHM, description: kept }]);
      return failure();
    },
  });
  dispatch(SelectConfigurationEntity(pathwayPath(1)));
  edit("Hearts");
  await dispatch(SaveConfigurationNow());
  expect(notices).toEqual(told);
  expect(configuration().get("hasChanges")).toBe(told.length === 0);
});

test("what was saved is edited again only once it has come back, also after the view was left", async () => {
  const department = { ...CARDIOLOGY, canManageConfiguration: true };
  const saved = { department: { ...department, description: "Saved" } };
  // The save looks up what others have changed.
  const answers: unknown[] = [{ department }, { department }, failure(500), saved];
  // The four answers go to the first load, to the look at the latest service during the save, to
  // the fetch after it, which fails, and to the fetch that the test asks for itself.
  const { dispatch, edit, edited, isWithheld } = await start({ [`get ${ADDRESS}`]: () => answers.shift() });
  edit("Hearts");
  await dispatch(SaveConfigurationNow());
  // The server has the edits, but the page still shows the tree from before. Editing that one
  // would start from old values, so it stays withheld, and discarding the edits doesn't lift this
  // either.
  expect(isWithheld()).toBe(true);
  dispatch(DiscardConfigurationChanges());
  expect(isWithheld()).toBe(true);
  await dispatch(FetchService());
  expect(isWithheld()).toBe(false);
  expect(edited()?.get("description")).toBe("Saved");
});

// When its time comes, a delayed save goes out only if the same node is still selected and still
// has changes. A save that starts earlier drops the delayed one, so the last case has one request
// and not two.
test.each([
  ["is sent after two seconds", null, [SERVICE]],
  ["ends with another node", SelectConfigurationEntity(pathwayPath(0)), []],
  ["ends with the edits", DiscardConfigurationChanges(), []],
  ["is part of an earlier one", SaveConfigurationNow(), [SERVICE]],
])("the delayed save %s", async (_what, action, requests) => {
  // Comes before anything is dispatched, or the delay would run on the real clock.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { dispatch, edit, names } = await start();
  edit("Hearts");
  dispatch(SaveConfiguration());
  // Just short of the delay of 2000 ms. The long wait after the action would also reveal a second
  // save.
  await vi.advanceTimersByTimeAsync(1900);
  expect(names()).toEqual([]);
  if (action) dispatch(action);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(names()).toEqual(requests);
});

test("the delayed save waits until no dialog is open", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { dispatch, edit, names } = await start();
  // The stub hands out this very array, so emptying it below closes the dialog.
  const dialogs = [{}];
  vi.stubGlobal("document", { querySelectorAll: () => dialogs });
  edit("Hearts");
  dispatch(SaveConfiguration());
  // Each time the delay ends with a dialog open, the save is put off by another two seconds: at
  // 2000, 4000 and so on up to 10,000. With the dialog closed then, the next try at 12,000 sends
  // it.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(names()).toEqual([]);
  dialogs.pop();
  await vi.advanceTimersByTimeAsync(2000);
  expect(names()).toEqual([SERVICE]);
});

const OUTCOME = { outcomeId: 5, serviceId: 8 };
const ORDER = `post ${ADDRESS}/updatePathwaySortOrder`;

// These actions end in a new tree, which would take unsaved edits away, so the edits are saved
// first. The first try stops at the failed save and never sends its own request; the second sends
// the save again and then its own.
test.each([
  ["an order", UpdatePathwaySortOrder({ from: 0, to: 2 }), ORDER],
  ["intermediate services", SaveIntermediateService(null), `post ${ADDRESS}/updateIntermediateService`],
  ["a redirect", SaveIntermediateOutcome(OUTCOME), `post ${ADDRESS}/outcomes/5/updateIntermediateOutcome`],
])("%s is saved after the edits, and not without them", async (_what, action, request) => {
  const answers: unknown[] = [failure(500), DONE];
  const { dispatch, edit, names, configuration, isWithheld } = await start({
    [SERVICE]: () => answers.shift(),
    [request]: DONE,
  });
  edit("Hearts");
  await dispatch(action);
  expect(names()).toEqual([SERVICE]);
  expect(configuration().get("hasChanges")).toBe(true);
  await dispatch(action);
  expect(names()).toEqual([SERVICE, SERVICE, request]);
  expect(isWithheld()).toBe(false);
});

test("the services that cases are passed on to are edited as a colleague has left them", async () => {
  const department = { ...CARDIOLOGY, canManageConfiguration: true };
  const intermediateServices = [{ id: 8, name: "Chest", hospitalName: "Moorside" }];
  // The page is loaded without these services. They are in the second answer only, so they can be
  // shown only if the action fetches before it opens the editor.
  const answers: unknown[] = [{ department }, { department: { ...department, intermediateServices } }];
  const { dispatch, getState, service } = await start({ [`get ${ADDRESS}`]: () => answers.shift() });
  await dispatch(EditIntermediateService(true));
  expect(getState().get("service").get("editingIntermediateItem")).toBe(true);
  expect(service()?.get("intermediateServices")?.toJS()).toEqual(intermediateServices);
});

/** The service has these by now, whatever the page shows. */
async function startAsIntermediate(shown: Partial<ServiceRecord>, latest: Partial<ServiceRecord>) {
  const department = { ...CARDIOLOGY, canManageConfiguration: true };
  // Used up by the first load. From then on the list is empty, and each further fetch gets the
  // latest service.
  const answers: unknown[] = [{ department: { ...department, ...shown } }];
  const page = await start({
    [`get ${ADDRESS}`]: () => answers.shift() ?? { department: { ...department, ...latest } },
    [`post ${ADDRESS}/updateIntermediateService`]: DONE,
    [`post ${ADDRESS}/outcomes/5/updateIntermediateOutcome`]: DONE,
  });
  return { ...page, sentFields: () => page.sent().map(([, fields]) => fields) };
}

const [CHEST, SKIN, EYES] = ["Chest", "Skin", "Eyes"].map((name, id) => ({ id, name, hospitalName: "Moorside" }));

test("two managers can each add a service that cases are passed on to", async () => {
  const [shown, latest] = [[CHEST], [SKIN, CHEST]].map((services) => ({ intermediateServices: services }));
  const { dispatch, sentFields } = await startAsIntermediate(shown, latest);
  const choose = (id: number) => ({ selectedHospital: "Moorside", selectedService: id, uuid: String(id) });
  // Skin is on the server but was never shown to this manager, so its absence from the choice
  // doesn't mean that it was removed. The result is the own choice, Eyes and Chest, followed by
  // Skin: ids 2, 0 and 1.
  await dispatch(SaveIntermediateService([choose(EYES.id), choose(CHEST.id)]));
  expect(sentFields()).toEqual([{ serviceIds: [EYES.id, CHEST.id, SKIN.id] }]);
});

test("a way that outcomes still use stays open, and the page says which ones they are", async () => {
  const department = { ...CARDIOLOGY, canManageConfiguration: true, intermediateServices: [CHEST] };
  const message = 'Outcomes still pass cases on this way: "To the chest clinic".';
  const { dispatch, alert, service, isWithheld } = await start({
    [`get ${ADDRESS}`]: { department },
    // The server gives its own reason here, and the alert must show that text and no general one.
    [`post ${ADDRESS}/updateIntermediateService`]: () => failure(400, { message }),
  });
  await dispatch(SaveIntermediateService());
  expect([alert(), isWithheld()]).toEqual([message, false]);
  expect(service()?.get("intermediateServices")?.size).toBe(1);
});

// The page shows Chest, the server has Skin by now, and Eyes is wanted. With three different
// values nobody can tell which is right, so the manager is asked. `false` leaves the colleague's
// Skin and sends nothing.
test.each([
  [false, []],
  [true, [{ serviceId: EYES.id }]],
])("where an outcome leads is chosen when two managers have changed it: %s", async (choice, expected) => {
  const intermediateServices = [CHEST, SKIN, EYES];
  const leadingTo = (department: typeof CHEST) => ({
    intermediateServices,
    specialistOutcomes: [{ id: 5, name: "Refer", redirectService: { id: 1, department } }],
  });
  const { dispatch, getState, sentFields, service } = await startAsIntermediate(leadingTo(CHEST), leadingTo(SKIN));
  const saving = dispatch(SaveIntermediateOutcome({ outcomeId: 5, serviceId: EYES.id }));
  await vi.waitFor(() => expect(getState().getIn(["ui", "showPrompt"])).toBeTruthy());
  expect(String(getState().getIn(["ui", "showPrompt", "message"]))).toMatch(/Moorside - Skin.*Moorside - Eyes/);
  await dispatch(UIActions.Actions.HidePrompt(choice));
  await saving;
  expect(sentFields()).toEqual(expected);
  // Skin in both cases, because the fake server goes on answering with the latest service even
  // after it has accepted Eyes. It shows that the page takes over what was fetched.
  expect(service()?.getIn(["specialistOutcomes", 0, "redirectService", "department", "name"])).toBe("Skin");
});

test("a refused order says so, and shows what a colleague has made of the service", async () => {
  // Uses `tell` before its declaration, which is fine as it runs only once the request is made.
  // The selected Valves is gone after that, so a fetch has to follow the refusal, and the service
  // is edited instead.
  const refuse = (): Error => {
    tell([MURMURS]);
    return failure(404);
  };
  const { dispatch, tell, edited, alert, isWithheld } = await start({ [ORDER]: refuse });
  dispatch(SelectConfigurationEntity(pathwayPath(2)));
  await dispatch(UpdatePathwaySortOrder({ from: 0, to: 2 }));
  expect(edited()?.get("name")).toBe("Cardiology");
  expect(alert()).toBe("Unable to complete your request, please try again");
  expect(isWithheld()).toBe(false);
});

test("what is moved is the node that was dragged, not the one that stands there by now", async () => {
  const hubs = "post /api/admin/pathway/1/updateTriageHubSortOrder";
  const { dispatch, edit, sent, tell } = await start({ [ORDER]: DONE, [hubs]: DONE });
  tell([VALVES, MURMURS, RHYTHM]);
  // On the page this drags Murmurs to the place of Rhythm. On the server those two stand at 1 and
  // 2, so that is what must be sent.
  await dispatch(UpdatePathwaySortOrder({ from: 0, to: 1 }));
  // With an edit, the move begins with a save, whose fetch already brings in the new order. The
  // positions must still mean the hubs as they stood when dragged: Children to the place of
  // Adults, which is from 2 to 1 once Babies is first.
  edit("All hearts");
  tell([{ ...MURMURS, triageHubs: [{ id: 3, name: "Babies" }, ...MURMURS.triageHubs] }]);
  await dispatch(UpdateTriageHubSortOrder({ pathwayId: 1, from: 1, to: 0 }));
  edit("Every heart");
  // The pathway of the hub no longer exists, so no third move is sent.
  tell([RHYTHM]);
  await dispatch(UpdateTriageHubSortOrder({ pathwayId: 1, from: 1, to: 0 }));
  expect(sent().filter(([name]) => name !== SERVICE)).toEqual([
    [ORDER, { from: 1, to: 2 }],
    [hubs, { from: 2, to: 1, pathwayId: 1 }],
  ]);
});

test("a new pathway is chosen, wherever the server has put it", async () => {
  const { dispatch, edit, tell, names, edited } = await start({
    [`post ${ADDRESS}/pathways`]() {
      tell([{ id: 4, name: "Ablation" }, ...PATHWAYS]);
      return { id: 4 };
    },
  });
  edit("Hearts");
  // Not awaited until the prompt has its answer, because the creation waits for the name. The edit
  // of the service is saved before the pathway is created.
  const creation = dispatch(CreateNewPathway({ service: persist(CARDIOLOGY) }));
  dispatch(UIActions.Actions.HidePrompt("Ablation"));
  await creation;
  expect(names()).toEqual([SERVICE, `post ${ADDRESS}/pathways`]);
  expect(edited()?.get("name")).toBe("Ablation");
});

test("a pathway whose creation had no answer is found, also at a second try, and no other of its name", async () => {
  const ablation = { id: 4, name: "Ablation" };
  const [lost, taken] = [failure(), failure(409)];
  // The first refusal comes while no such pathway is on the server, so the name counts as taken.
  // The second try has no answer, and nothing is found either. At the third, the pathway is there
  // after all: the refusal is then due to the lost try, and the pathway is selected without an
  // alert.
  const results = [taken, lost, taken];
  const { dispatch, tell, edited, alert } = await start({ [`post ${ADDRESS}/pathways`]: () => results.shift() });
  async function create(): Promise<string> {
    // Clears the alert of the try before, so that the returned text tells of this one alone.
    dispatch(UIActions.Actions.HideErrorModal());
    const creation = dispatch(CreateNewPathway({ service: persist(CARDIOLOGY) }));
    dispatch(UIActions.Actions.HidePrompt("Ablation"));
    await creation;
    return `${edited()?.get("name")}: ${alert()}`;
  }
  expect(await create()).toBe("Cardiology: There is already a pathway with the same name.");
  expect(await create()).toBe("Cardiology: There was an error creating a new pathway [CODE:0]");
  tell([ablation, ...PATHWAYS]);
  expect(await create()).toBe("Ablation: ");
});

test("what was typed for a pathway that a colleague has deleted stays until its writer leaves", async () => {
  const { dispatch, getState, tell, edit, edited, sent, alert, configuration } = await start();
  dispatch(SelectConfigurationEntity(pathwayPath(1)));
  edit("Too fast");
  tell([MURMURS, VALVES]);
  // The save looks up the node, doesn't find it and sends nothing. Nobody wants to go on from
  // here, so an alert is enough, and the text stays to be copied.
  await dispatch(SaveConfigurationNow());
  expect(alert()).toMatch(/^Somebody else has deleted this pathway/);
  expect(edited()?.get("description")).toBe("Too fast");

  // Now there is a callback, so the writer is asked. "Stay" keeps Rhythm and its text, which is
  // why the same question can come a second time; "Leave" runs the callback and then discards the
  // edits. `as const` keeps each pair a tuple, with a boolean first and a name second.
  for (const [isLeaving, name] of [
    [false, "Rhythm"],
    [true, "Valves"],
  ] as const) {
    const leaving = dispatch(SaveConfiguration(() => dispatch(SelectConfigurationEntity(pathwayPath(2)))));
    await vi.waitFor(() => expect(getState().getIn(["ui", "showConfirmation"])).toBeTruthy());
    await dispatch(UIActions.Actions.HideConfirmation(isLeaving));
    await leaving;
    expect(edited()?.get("name")).toBe(name);
  }
  expect(configuration().get("hasChanges")).toBe(false);
  expect(sent()).toEqual([]);
});

test("a pathway that a colleague has deleted before counts as deleted", async () => {
  const { dispatch, tell, alert, edited } = await start({ [`delete ${ADDRESS}/pathways/2`]: failure(404) });
  dispatch(SelectConfigurationEntity(pathwayPath(1)));
  tell([MURMURS, VALVES]);
  // The server answers 404, but the pathway is gone as was wanted. So there is no alert, and the
  // selection moves up to the service.
  const deletion = dispatch(DeletePathway({ service: persist(CARDIOLOGY), pathway: persist(RHYTHM) }));
  dispatch(UIActions.Actions.HideConfirmation(true));
  await deletion;
  expect([alert(), edited()?.get("name")]).toEqual(["", "Cardiology"]);
});

test("the edits of a pathway go with it, but stay when it can't be deleted", async () => {
  const address = `delete ${ADDRESS}/pathways/2`;
  const answers: unknown[] = [failure(500), DONE];
  const { dispatch, edit, tell, names, edited, configuration, alert } = await start({
    [address]: () => answers.shift(),
  });
  async function remove(): Promise<void> {
    const deletion = dispatch(DeletePathway({ service: persist(CARDIOLOGY), pathway: persist(RHYTHM) }));
    dispatch(UIActions.Actions.HideConfirmation(true));
    await deletion;
  }
  dispatch(SelectConfigurationEntity(pathwayPath(1)));
  edit("Too fast");
  await remove();
  expect(alert()).toBe("There was an error deleting the pathway [CODE:500]");
  expect(edited()?.get("description")).toBe("Too fast");

  // The fake server doesn't delete anything by itself. Without this, the fetch after the deletion
  // would bring Rhythm back.
  tell([MURMURS, VALVES]);
  await remove();
  // Two deletions and no save: the edits of a pathway that is about to go are not sent first,
  // unlike those before a new order.
  expect(names()).toEqual([address, address]);
  expect(configuration().get("hasChanges")).toBe(false);
  expect(configuration().get("selectedKey")).toEqual(SERVICE_PATH);
});
