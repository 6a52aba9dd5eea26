/*
 * Runs the record handlers against prepared answers and looks at the requests sent and the state
 * left behind. The tests follow the chosen case type through refetches, a refetch that overlaps
 * with the loading of a list, and an open record whose refetch fails.
 */
import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { laterAnswer, startReferrer } from "../fixture";
import { MessageListActions } from "../MessageListActions";
import { PatientListActions } from ".";

const { AddFurtherQuestion, FetchPatient, RefetchPatientConsultations } = PatientListActions.Actions;

/**
 * The two ids differ on purpose: recordOf(1) has 101 outside and 1 inside, and only the inner one
 * has an address prepared here.
 */
const recordOf = (id: number) => ({ cases: [], count: 0, patient: { id: id + 100, patient: { id } } });

test("the type of cases that was chosen stays with its patient", async () => {
  const { dispatch, getState, requests } = startReferrer({
    "get /patients/consultations/1": recordOf(1),
    "get /patients/consultations/2": recordOf(2),
    "post /consultation/addAdditionalQuestions": { success: true },
  });
  const asked = () => (requests.at(-1)?.[1] as { caseType?: string } | undefined)?.caseType;

  await dispatch(FetchPatient({ id: 1, caseType: "VIDEO" }));
  await dispatch(RefetchPatientConsultations());
  expect(asked()).toBe("VIDEO");
  // The reply ends in a refetch of the record, so the last request is that one and not the post.
  await dispatch(AddFurtherQuestion({ id: 12, questions: '["And now?"]' }));
  expect(asked()).toBe("VIDEO");

  await dispatch(FetchPatient({ id: 2 }));
  expect(asked()).toBe("AllTypes");
  expect(getState().getIn(["patientList", "patientCaseFilter", "caseType"])).toBe("AllTypes");
});

test("a record that is fetched anew keeps nobody from the list that they have turned to", async () => {
  const { answer, give } = laterAnswer();
  const { dispatch, getState } = startReferrer({
    "get /consultation": answer,
    "get /patients/consultations/1": recordOf(1),
    "get /user/stats": {},
  });
  await dispatch(FetchPatient({ id: 1 }));
  // Not awaited, since its answer is held back until give: the refetch runs while the list is
  // still on its way.
  const listed = dispatch(MessageListActions.Actions.FetchMessages({ period: "completed" }));
  await dispatch(RefetchPatientConsultations());
  give({ cases: [], count: 0 });
  await listed;
  expect(getState().getIn(["messageList", "period"])).toBe("completed");
});

test("a record that was opened by its address stays as it is when it can't be fetched anew", async () => {
  const answers = [{ ...recordOf(1), cases: [{ id: 12 }], count: 1 }, failure(500)];
  const { dispatch, getState } = startReferrer({ "get /patients/consultations/1": () => answers.shift() });
  // A string, as an address gives it, while the record holds the number 1.
  await dispatch(FetchPatient({ id: "1" }));
  await dispatch(RefetchPatientConsultations());
  // An empty list shows that the second request, the failing one, was really made.
  expect(answers).toEqual([]);
  expect(getState().getIn(["patientList", "patient", "consultations"])?.size).toBe(1);
});
