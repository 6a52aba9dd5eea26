/*
 * Checks which pages of cases are requested, and which answer ends up on the screen when several
 * are under way. The fixture's store takes a server answer per address, either a value, a function
 * of the fields or a promise, and records the requests in order. Tests about overlapping requests
 * hold answers back with laterAnswer and release them in a chosen order, so the outcome doesn't
 * depend on timing.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { CPDListActions } from "../../../common/actions/CPDListActions";
import { failure } from "../../../common/actions/fixture";
import { CallListActions } from "../CallListActions";
import { FavouriteSpecialistActions } from "../FavouriteSpecialistActions";
import { laterAnswer, startReferrer } from "../fixture";
import { PatientListActions } from "../PatientListActions";
import { MessageListActions } from ".";

const { FetchMessages, FetchMessagesAtOffset, RefreshMessages } = MessageListActions.Actions;

/**
 * The count of 12 is independent of the ids given, so a page of one case still belongs to a longer
 * list.
 */
const pageOf = (...ids: number[]) => ({ cases: ids.map((id) => ({ id })), count: 12 });

test("a page is asked for with the filters that are in force", async () => {
  const { dispatch, getState, location, requests } = startReferrer({
    "get /consultation": pageOf(1),
    "get /user/stats": {},
  });
  await dispatch(FetchMessages({ period: "completed", offset: 0, training: false, type: "CALL" }));
  expect(location.hash).toBe("#/consultations/completed");

  // Only the offset is given here. The period, type and training asked for below must come from
  // what the first request left in the state.
  await dispatch(FetchMessagesAtOffset(10));

  // The counters are requested after the list, so the list's own request is the last but one.
  const [name, fields] = requests.at(-2) ?? [];
  expect(name).toBe("get /consultation");
  // Comparing entries instead of objects also fixes the order of the fields, and shows any
  // additional one.
  expect(Object.entries(fields as object)).toEqual([
    ["offset", 10],
    ["max", 10],
    ["outstanding", false],
    ["unclaimed", false],
    ["drafts", false],
    ["bookings", false],
    ["global", false],
    ["training", false],
    ["missingOutcomes", false],
    ["appId", "doctor"],
    ["newData", true],
    ["type", "CALL"],
  ]);
  expect(requests.at(-1)).toEqual(["get /user/stats", { training: false }]);
  expect(getState().get("messageList").toJS()).toMatchObject({ period: "completed", offset: 10, count: 12 });

  // The type CALL is still in force from the first request, but must not narrow a list that offers
  // no way to change it.
  await dispatch(FetchMessages({ period: "drafts" }));
  expect(requests.at(-2)?.[1], "no choice of types is shown with the drafts").toMatchObject({ type: "AllTypes" });
});

test.each([
  ["cases", FetchMessages({ period: "drafts" })],
  ["patients", PatientListActions.Actions.FetchPatients({})],
  ["calls", CallListActions.Actions.FetchCalls({ period: "today" })],
  ["learning notes", CPDListActions.Actions.FetchCPDs()],
  ["specialists", FavouriteSpecialistActions.Actions.FetchSpecialists()],
])("a list of %s doesn't wait for the counters", async (_what, fetchList) => {
  // The counters' promise stays pending for good, so a list that waited for them would make the
  // await below run into the test's time limit.
  const { dispatch, getState, requests } = startReferrer({
    "get /consultation": pageOf(1),
    "get /patients": pageOf(1),
    "get /consultation/cpds": pageOf(1),
    "get /doctor/favouriteSpecialists": { specialists: [] },
    "get /user/stats": new Promise(() => {}),
  });
  await dispatch(fetchList);
  expect(requests.map(([name]) => name)).toContain("get /user/stats");
  expect(getState().getIn(["ui", "busy"])).toBe(false);
});

test("the whole service's cases are shown where they were chosen, not in lists of one's own", async () => {
  const { dispatch, requests } = startReferrer({ "get /consultation": { cases: [], count: 0 }, "get /user/stats": {} });
  await dispatch(FetchMessages({ period: "completed", global: true }));
  // None of these requests mentions global. The outstanding cases and the bookings are asked for
  // without it, yet the choice survives them and applies again to the completed ones, hence true,
  // false, false, true.
  for (const period of ["outstanding", "bookings", "completed"]) await dispatch(FetchMessages({ period }));
  const asked = requests.filter(([name]) => name === "get /consultation").map(([, fields]) => fields);
  expect(asked).toMatchObject([true, false, false, true].map((global) => ({ global })));
});

test("of the bookings all are fetched, since a day's may lie on any page", async () => {
  const ids = Array.from({ length: 23 }, (_, index) => index + 1);
  // This server honours offset and max and reports 23 in all. With a max of 10, for example, the
  // bookings come as 10, 10 and 3, so a single request would not bring them all.
  const { dispatch, getState } = startReferrer({
    "get /consultation": ({ offset, max }: { offset: number; max: number }) => ({
      ...pageOf(...ids.slice(offset, offset + max)),
      count: ids.length,
    }),
    "get /user/stats": {},
  });
  await dispatch(FetchMessages({ period: "bookings" }));
  expect(getState().getIn(["messageList", "messages"]).toJS()).toEqual(ids.map((id) => ({ id })));
});

test("a list that cannot be read yet is asked for every half second, until something else is", async () => {
  vi.useFakeTimers();
  // Registered before anything can fail, so that the real timers return for the following tests
  // even then.
  onTestFinished(() => void vi.useRealTimers());
  // Only the drafts can be read; any other list is refused with 409, which stands for one that
  // isn't ready.
  const { dispatch, requests } = startReferrer({
    "get /consultation": ({ drafts }: { drafts: boolean }) => (drafts ? pageOf(1) : failure(409)),
    "get /user/stats": {},
  });
  const asked = () => requests.filter(([name]) => name === "get /consultation").length;

  await dispatch(FetchMessages({ period: "completed" }));
  // One millisecond short of the first repetition. The next 501 bring the clock to 1000, past the
  // repetitions at 500 and 1000, so 1 request becomes 3.
  await vi.advanceTimersByTimeAsync(499);
  expect(asked()).toBe(1);
  await vi.advanceTimersByTimeAsync(501);
  expect(asked()).toBe(3);

  // The drafts are the fourth request. Ten more would follow within these five seconds if the
  // former list were still being repeated.
  await dispatch(FetchMessages({ period: "drafts" }));
  await vi.advanceTimersByTimeAsync(5000);
  expect(asked()).toBe(4);
});

test("of overlapping requests the latest one's answer is shown, whatever comes last", async () => {
  const inbox = laterAnswer();
  const ann = laterAnswer();
  const { dispatch, getState, location } = startReferrer({
    "get /consultation": inbox.answer,
    "get /patients/consultations/1": ann.answer,
    "get /patients/consultations/2": { ...pageOf(20), patient: { id: 200, fullName: "Ben", patient: { id: 2 } } },
  });
  const { FetchPatient } = PatientListActions.Actions;
  // Both stay unanswered while the second patient is fetched, and are answered afterwards in the
  // reverse of the order they were asked in.
  const earlier = [dispatch(FetchMessages({ period: "completed" })), dispatch(FetchPatient({ id: 1 }))];

  await dispatch(FetchPatient({ id: 2 }));
  ann.give({ ...pageOf(10), patient: { id: 100, fullName: "Ann", patient: { id: 1 } } });
  inbox.give(pageOf(1));
  await Promise.all(earlier);

  expect(getState().getIn(["patientList", "patient", "record", "fullName"])).toBe("Ben");
  // A late case list would have set its period, and so taken the screen from the patient.
  expect(getState().getIn(["messageList", "period"])).toBeNull();
  expect(location.hash).toBe("#/patients/2");
});

test("bringing a list up to date takes nothing from a view that was asked for before, whichever answer comes first", async () => {
  for (const refreshFirst of [true, false]) {
    const refreshed = laterAnswer();
    const ann = laterAnswer();
    // Handed out in order: the first load takes the page, the refresh the promise that is still
    // held back.
    const answers = [pageOf(1), refreshed.answer];
    const { dispatch, getState } = startReferrer({
      "get /consultation": () => answers.shift(),
      "get /patients/consultations/1": ann.answer,
      "get /user/stats": {},
    });
    await dispatch(FetchMessages({ period: "completed" }));
    // The patient is asked for before the refresh, so a rule by which simply the latest request
    // wins would drop the patient's answer.
    const running = [dispatch(PatientListActions.Actions.FetchPatient({ id: 1 })), dispatch(RefreshMessages())];

    const steps = [
      () => refreshed.give(pageOf(1, 2)),
      () => ann.give({ ...pageOf(10), patient: { id: 100, fullName: "Ann", patient: { id: 1 } } }),
    ];
    // Reversing changes the array in place, which does no harm as it is made anew for each round.
    const [first, second] = refreshFirst ? steps : steps.reverse();
    first?.();
    // Lets one of the two finish before the other answer is given; without this both would arrive
    // together and the order would go untested.
    await Promise.race(running);
    second?.();
    await Promise.all(running);

    expect(getState().getIn(["patientList", "patient", "record", "fullName"])).toBe("Ann");
    expect(getState().getIn(["messageList", "period"])).toBeNull();
  }
});

test.each([
  ["the next page was asked for before it", [FetchMessagesAtOffset(10), RefreshMessages()]],
  ["other cases were asked for since", [RefreshMessages(), FetchMessages({ period: "completed", type: "CALL" })]],
])("a refresh that comes late is not shown when %s", async (_when, actions) => {
  const late = laterAnswer();
  // The first load takes page 1 and the refresh the late answer. Requests with offset 10 or type
  // CALL don't draw on this queue, and get case 20 at once.
  const earlier = [pageOf(1), late.answer];
  const { dispatch, getState } = startReferrer({
    "get /consultation": ({ offset, type }: { offset: number; type: string }) =>
      offset === 10 || type === "CALL" ? pageOf(20) : earlier.shift(),
    "get /user/stats": {},
  });
  const shown = () => getState().getIn(["messageList", "messages", 0, "id"]);
  await dispatch(FetchMessages({ period: "completed" }));

  const running = actions.map((action) => dispatch(action));
  // The newer cases must be on the screen before the refresh is answered, or it would not be late.
  await vi.waitFor(() => expect(shown()).toBe(20));
  late.give(pageOf(1, 2));
  await Promise.all(running);

  expect(shown()).toBe(20);
});
