/*
 * Checks how edits of reassignment rules live beside what the server tells: through saves,
 * fetches, resets, changes by colleagues and leaving the page. `open` starts a page whose server
 * answers from an object that the test may alter later, which plays the part of a colleague.
 * `said` gives the rules in the state as short texts and `posted` the rules that were sent, so
 * most tests compare these two with the server. Where the delay before a save matters, the clock
 * is faked and moved by hand.
 */
import { Map as ImmutableMap } from "immutable";
import { expect, onTestFinished, test, vi } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { UIActions } from "../../../common/actions/UIActions";
import type { ReassignmentRuleSet, ReassignmentTarget } from "../../../common/records/services/ReassignmentRules";
import type { ServiceUserEntry } from "../../../common/records/services/ServiceRecord";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { persist } from "../../../common/utils/store/persistent";
import { askBy, hasToAsk, mayLeave } from "../../../common/utils/typing/unsavedWork";
import { ADDRESS, CARDIOLOGY, startManager } from "../fixture";
import { holdReassignmentRules } from "../saveReassignmentRules";
import { ServiceActions } from ".";

// Vitest moves this above the imports, so the actions already load with a `notify` that does
// nothing.
vi.mock("../../../common/actions/notify", () => ({ notify() {} }));

const {
  CopyReassignmentRules,
  FetchReassignmentRules,
  FetchService,
  RemoveReassignmentRule,
  ResetToDefaultRules,
  SaveReassignmentRuleNow,
  SaveServiceReassignmentRuleNow,
  SaveServiceReassignmentRules,
  UpdateDepartmentReassignmentRule,
  UpdateReassignmentRule,
} = ServiceActions.Actions;

const RULES = `${ADDRESS}/reassignments`;

const specialist = (id: number, name: string) => persist({ id, name, fullname: name } as ServiceUserEntry);
const [ANN, BEN, CARL] = [specialist(1, "Ann"), specialist(2, "Ben"), specialist(3, "Carl")];
const target = (id: number) => persist<ReassignmentTarget>({ id, name: `Service ${id}` });
const [RENAL, STROKE] = [target(40), target(41)];

/**
 * The type of one rule as the server tells it. `rules` may be missing from a set, hence the
 * NonNullable.
 */
type Told = NonNullable<ReassignmentRuleSet["rules"]>[number];
const rule = (specialistId: number, targetId: number, value: Told["target"]): Told => ({
  department: { id: 31 },
  specialist: { id: specialistId },
  targetDepartment: { id: targetId, name: `Service ${targetId}` },
  target: value,
});

async function open(told: Partial<ReassignmentRuleSet>, answers: Record<string, unknown> = {}) {
  // A copy, so that a test that alters `server` leaves its own `told` as it was. The answer for
  // RULES is a function that returns this object, so each fetch sees its present rules and not
  // those from the opening.
  const server = { targets: [], ...told };
  const department = {
    ...CARDIOLOGY,
    canManageConfiguration: true,
    specialists: [ANN, BEN, CARL].map((one) => one.toJS()),
  };
  const manager = startManager({ [`get ${ADDRESS}`]: { department }, [`get ${RULES}`]: () => server, ...answers });
  const { dispatch, getState, requests } = manager;
  dispatch({ type: "SetCurrentView", args: "configuration" });
  await dispatch(FetchService());
  await dispatch(FetchReassignmentRules());
  // One text for each rule: specialist, target department, value, as in "1 40 All". A rule of the
  // service has no specialist; its first part is empty and trimmed away, which leaves "41 Inbox".
  const said = (list: "rules" | "departmentRules") =>
    getState()
      .get("service")
      .get("reassignmentRules")
      ?.get(list)
      .toArray()
      .map((one) =>
        [one.get("specialist")?.get("id"), one.get("targetDepartment").get("id"), one.get("target")].join(" ").trim(),
      );
  // The name has to begin with "postJson", so a plain `post`, such as the one for a reset, isn't
  // counted.
  const posted = () => requests.filter(([name]) => name.startsWith("postJson"));
  return { ...manager, server, said, posted };
}

test("what is edited outlasts whatever else is saved, fetched or reset", async () => {
  const saved = { targets: [], rules: [rule(1, 40, "All"), rule(2, 40, "All")], departmentRules: [] };
  const { dispatch, said, server } = await open(saved, {
    [`postJson ${ADDRESS}/serviceReassignments`]: () => ({ ...server, departmentRules: [rule(0, 41, "Inbox")] }),
    [`post ${ADDRESS}/resetToDefaultRules/1`]: () => {
      server.rules = [rule(2, 40, "All")];
      return { success: true };
    },
  });
  dispatch(UpdateReassignmentRule({ specialist: BEN, department: STROKE, target: "Specialist" }));
  // The same specialist and department as in the line above: this replaces the former edit, and "2
  // 41 Inbox" is expected once.
  dispatch(UpdateReassignmentRule({ specialist: BEN, department: STROKE, target: "Inbox" }));
  dispatch(UpdateDepartmentReassignmentRule({ department: STROKE, target: "Inbox" }));
  // Saves the service's rules alone. The edit for specialist 2 is still unsaved afterwards and
  // must survive the answer, which tells the rules without it.
  await dispatch(SaveServiceReassignmentRules());
  expect(said("rules")).toEqual(["1 40 All", "2 40 All", "2 41 Inbox"]);

  // The answer to the save was a copy, so `server.departmentRules` is still empty. The fetch after
  // the reset therefore brings an empty list, which shows whether the saved edit is really let go.
  await dispatch(ResetToDefaultRules(1));
  expect(said("rules")).toEqual(["2 40 All", "2 41 Inbox"]);
  // Nothing is edited in this list any more: it follows the server.
  expect(said("departmentRules")).toEqual([]);
});

test("a save takes back no rule that a colleague has changed since the rules were opened", async () => {
  const told = { rules: [rule(1, 40, "All"), rule(2, 40, "All")] };
  const { dispatch, server, posted } = await open(told, { [`postJson ${RULES}`]: { success: true } });
  // A colleague's work after the opening: the rule of specialist 1 has another value, and
  // specialist 3 has a new one.
  server.rules = [rule(1, 40, "Inbox"), rule(2, 40, "All"), rule(3, 41, "All")];
  dispatch(RemoveReassignmentRule({ specialist: BEN, department: RENAL }));
  dispatch(UpdateReassignmentRule({ specialist: BEN, department: STROKE, target: "Specialist" }));
  await dispatch(SaveReassignmentRuleNow());
  const [, sent] = posted()[0] as [string, { rules: { specialistId: number; targetDepartmentId: number }[] }];
  // Dropping the first value, the department's id, leaves specialist, target and value, which
  // relies on the order of the fields in the body. Only the manager's two edits are applied to the
  // server's present rules: "2 40" is gone and "2 41" added, while both changes of the colleague
  // stay.
  expect(sent.rules.map((one) => Object.values(one).slice(1).join(" "))).toEqual([
    "1 40 Inbox",
    "3 41 All",
    "2 41 Specialist",
  ]);
});

test("a specialist's first own rule is an edit of the service's, also when these have changed since or nothing is left", async () => {
  // Takes the specialist out of a rule, since a rule without one is the service's own.
  const { department, specialist, ...ofService } = rule(0, 40, "All");
  const service = { department, ...ofService };
  const { dispatch, server, posted } = await open(
    { departmentRules: [service] },
    { [`postJson ${RULES}`]: () => server },
  );
  // The clock is faked after `open`, which thus runs in real time.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // Saves and returns the rules of the requests made by this save, one list for each request.
  // Those sent earlier are cut off by their number.
  const sent = async () => {
    const before = posted().length;
    const saving = dispatch(SaveReassignmentRuleNow());
    // The clock has to move before `saving` is awaited; with a clock that stands still the save
    // would never end.
    await vi.advanceTimersByTimeAsync(2000);
    await saving;
    const bodies = posted().slice(before) as [string, { rules: { specialistId: number; target: string }[] }][];
    return bodies.map(([, { rules }]) => rules.map((one) => Object.values(one).slice(1).join(" ")));
  };
  server.departmentRules = [{ ...service, target: "Inbox" }];
  dispatch(UpdateReassignmentRule({ specialist: ANN, department: STROKE, target: "Specialist" }));
  // Specialist 1 had no rules, so the edit starts from a copy of the service's. It is the present
  // "Inbox" that is copied, not the "All" from the opening.
  expect(await sent()).toEqual([["1 40 Inbox", "1 41 Specialist"]]);

  // To be told of nobody's rules changes nothing for whoever has none.
  dispatch(RemoveReassignmentRule({ specialist: BEN, department: RENAL }));
  // Two requests: the first gives specialist 2 a copy of the service's rule, the second removes
  // it, so that an empty set means something. The server here keeps nothing of what is posted, so
  // the rules of specialist 1 don't come back.
  expect(await sent()).toEqual([["2 40 Inbox"], []]);
});

test("whoever leaves is asked about unsaved rules, and loses them with a yes", async () => {
  const { dispatch, getState, said } = await open({ rules: [rule(1, 40, "All")] });
  // Just the two members that are needed are passed, hence the cast.
  holdReassignmentRules({ currentState: getState, dispatch } as Pick<HandlerContext, "currentState" | "dispatch">);
  // Answers each question with yes. What `askBy` returns is run at the end, so the answer doesn't
  // reach into other tests.
  onTestFinished(askBy(async () => true));
  dispatch(RemoveReassignmentRule({ specialist: ANN, department: RENAL }));
  expect(hasToAsk()).toBe(true);
  // Puts back exactly what was removed. No question is due then: what counts is the difference
  // from the saved rules, not that something was edited.
  dispatch(UpdateReassignmentRule({ specialist: ANN, department: RENAL, target: "All" }));
  expect(hasToAsk()).toBe(false);

  dispatch(UpdateReassignmentRule({ specialist: ANN, department: RENAL, target: "Inbox" }));
  expect(await mayLeave()).toBe(true);
  // With the yes the edit is dropped, and the value is the server's "All" again instead of
  // "Inbox".
  expect(said("rules")).toEqual(["1 40 All"]);
});

test("two presses send all specialists' rules once; refused, they stay", async () => {
  const { alert, dispatch, getState, posted, said } = await open({}, { [`postJson ${RULES}`]: failure(503) });
  dispatch(UpdateReassignmentRule({ specialist: ANN, department: RENAL, target: "All" }));
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  // Not awaited, as the save waits for a clock that is moved below.
  const first = dispatch(SaveReassignmentRuleNow());
  await vi.advanceTimersByTimeAsync(1500);
  dispatch(UpdateReassignmentRule({ specialist: BEN, department: RENAL, target: "Inbox" }));
  const second = dispatch(SaveReassignmentRuleNow());
  // By now 3499 ms have passed since the first press but 1999 since the second. That nothing is
  // sent shows that the second press starts the wait of 2000 ms anew.
  await vi.advanceTimersByTimeAsync(1999);
  expect(posted()).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  // Both presses end with the one request, so neither caller is left waiting.
  await Promise.all([first, second]);
  const sent = { departmentId: 31, targetDepartmentId: 40 };
  expect(posted()).toEqual([
    [
      `postJson ${RULES}`,
      {
        rules: [
          { ...sent, specialistId: 1, target: "All" },
          { ...sent, specialistId: 2, target: "Inbox" },
        ],
      },
    ],
  ]);
  expect(alert()).toBe("There was an error saving configuration [503]. Please try again later.");
  // The refused rules stay as edits, and the two flags below must be cleared after a failure, too,
  // or the page would remain busy.
  expect(said("rules")).toEqual(["1 40 All", "2 40 Inbox"]);
  expect(getState().get("ui").get("busy")).toBe(false);
  expect(getState().get("service").get("configuration").get("saving")).toBe(false);
});

test.each([
  [0, "0 user"],
  [1, "1 user"],
  [4, "4 users"],
])("with %i specialists on the default rules their manager confirms that %s are affected", async (count, told) => {
  const { dispatch, getState, posted } = await open({});
  // The number of specialists concerned stands under the key `false`. The plural begins at 2, so 0
  // gives "0 user".
  const saving = dispatch(SaveServiceReassignmentRuleNow({ ifDefaultCount: ImmutableMap([[false, count]]) }));
  const question = getState().get("ui").get("showConfirmation");
  expect(question?.get("message")).toContain(`will affect ${told} in this service.`);
  // Declines the question. This has to come before `saving` is awaited, since the save waits for
  // the answer.
  dispatch(UIActions.Actions.HideConfirmation(false));
  await saving;
  expect(posted()).toEqual([]);
});

test("all specialists get the rules of one", async () => {
  const { dispatch, said } = await open({
    rules: [rule(3, 41, "All"), rule(2, 40, "Inbox"), rule(2, 41, "Specialist")],
  });
  dispatch(CopyReassignmentRules({ specialistId: 2 }));
  const copied = ["40 Inbox", "41 Specialist"];
  // Three specialists with two rules each make six, in the order of the specialists. The "3 41
  // All" from the opening is replaced by "3 41 Specialist", not kept beside it.
  expect(said("rules")).toEqual([1, 2, 3].flatMap((id) => copied.map((one) => `${id} ${one}`)));
});
