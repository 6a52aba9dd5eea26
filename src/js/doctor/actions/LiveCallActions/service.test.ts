import { expect, test, vi } from "vitest";
import { NOT_COMPLETED } from "../../../common/actions/attempt";
import { failure } from "../../../common/actions/fixture";
import { startReferrer } from "../fixture";
import { LiveCallActions } from ".";

test("a pathway that was pressed says when its form can't be fetched", async () => {
  const { dispatch, getState } = startReferrer({ "post /consultation/fetchSelectForm": failure(503) });
  const callback = vi.fn();
  await dispatch(LiveCallActions.Actions.FetchSpecialityForm({ specialityId: 1, pathwayId: 11, callback }));
  expect(getState().getIn(["ui", "showErrorMessage"])).toBe(NOT_COMPLETED);
  expect(callback).toHaveBeenCalledExactlyOnceWith(null);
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
  expect(second).toEqual(first);
});
