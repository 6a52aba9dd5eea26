/*
 * Runs the service handlers against a store from startReferrer, whose answers are faked per method
 * and address, and checks what a referrer is told when the server fails. Failures are read from
 * showErrorMessage in the ui state and from the callback a handler was given. The last test
 * instead compares the request bodies that were recorded.
 */
import { expect, test, vi } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import { startReferrer } from "../fixture";
import { LiveCallActions } from ".";

// With a callback the handler picks the general message for a failure, not the one about a pathway
// that is gone, and the callback still runs, with null.
test("a pathway that was pressed says when its form can't be fetched", async () => {
  const { dispatch, getState } = startReferrer({ "post /consultation/fetchSelectForm": failure(503) });
  const callback = vi.fn();
  await dispatch(LiveCallActions.Actions.FetchSpecialityForm({ specialityId: 1, pathwayId: 11, callback }));
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(NOT_COMPLETED);
  expect(callback).toHaveBeenCalledExactlyOnceWith(null);
});

// The second row sets noChangeStep, which makes the list optional, so the same 502 must leave no
// message.
test.each([
  ["for a new case", {}, NOT_COMPLETED],
  ["for a booked call, which is ready without them", { noChangeStep: true }, null],
])("services that don't come %s", async (_which, request, told) => {
  const { dispatch, getState } = startReferrer({ "get /consultation/availableHospitalDepartments": failure(502) });
  await dispatch(LiveCallActions.Actions.FetchHospitalSpecialities(request));
  // An unset message may be undefined, so it becomes null to match the table.
  expect(getState().getIn(["ui", "showErrorMessage"]) ?? null).toBe(told);
});

// No callback is passed here, so the handler must show the message itself: 400 counts as a
// refusal, 503 does not.
test.each([
  ["once the server has said so", 400, "The selected pathway is no longer available"],
  ["not by a server that is away", 503, NOT_COMPLETED],
])("a pathway is told as gone %s", async (_when, status, told) => {
  const { dispatch, getState } = startReferrer({ "post /consultation/availability": failure(status) });
  await dispatch(LiveCallActions.Actions.SelectedSpeciality({ specialityId: 1, pathwayId: 11 }));
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(told);
});

test("where a report was to go for another service is forgotten by a choice that asks for no destination", async () => {
  const CREATE = "post /consultation/create";
  const { GoBack, SelectedSpecialityStraightForMail, UpdateSummaryMailboxWithSelectOption } = LiveCallActions.Actions;
  const { dispatch, requests } = startReferrer({
    "get /consultation/createPatientFolder": { folder: { id: 9 } },
    "get /consultation/previousConsultations": { cases: [] },
    "post /consultation/availability": { textAvailable: true },
    "post /consultation/saveDraft": {},
    [CREATE]: { call: { newCall: { id: 40 } } },
  });
  const writeAtOnce = () =>
    dispatch(SelectedSpecialityStraightForMail({ triageHubId: 912, triageHubName: "One Stop Veins Clinic Referral" }));
  await writeAtOnce();
  dispatch(GoBack());
  await dispatch(
    UpdateSummaryMailboxWithSelectOption({
      mailbox: "elm@nhs.net",
      decision: "SelectedPractice",
      optionalSummaryDecisions: [{ decision: "ReferrerMailbox", email: "amelia@nhs.net" }],
      selectedSendToPracticeId: 4,
      sendReportToPatientViaSms: true,
    }),
  );
  await writeAtOnce();
  const [first, second] = requests.filter(([name]) => name === CREATE).map(([, fields]) => fields);
  // The report settings made between the two runs must not show up in the second body; toEqual
  // ignores keys that are undefined.
  expect(second).toEqual(first);
});
