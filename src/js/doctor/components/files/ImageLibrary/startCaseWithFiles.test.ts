/*
 * Follows the start of a case from files of the library: whose files they are, which requests go
 * out and in what order, and what is staged in the `livecall` state. The store answers requests
 * from a table, and `requests` records them by name. Two tests step in halfway, at the question
 * about an unfinished case and during the check of the patient record.
 */
import { List } from "immutable";
import { expect, test } from "vitest";
import { failure } from "../../../../common/actions/fixture";
import { persist } from "../../../../common/utils/store/persistent";
import { answerConfirmation, laterAnswer, startReferrer } from "../../../actions/fixture";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { LibraryFile } from "./groupFiles";
import { patientOfAll, startCaseWithFiles } from "./startCaseWithFiles";

const VERIFY = "post /patients/verifyGPPatientRecord";
const LOOK_UP = "get /consultation/patientDetail";

/**
 * `patient` holds the number that `patientOfAll` compares, `patientRecord` the id that is sent to
 * be verified.
 */
const fileOf = (id: number, nhsNumber?: string): LibraryFile =>
  persist({ id, name: `${id}.jpg`, patient: { nhsNumber }, patientRecord: { id: 31, nhsNumber } });

const FILES = List([fileOf(1, "9434765919"), fileOf(2, "9434765919")]);

/**
 * The answers of a test come last and so replace the usual ones for the same request.
 */
const start = (answers: Record<string, unknown> = {}) =>
  startReferrer({
    [VERIFY]: {},
    [LOOK_UP]: { success: true, patient: { id: 5, nhsNumber: "9434765919", firstName: "Ann" } },
    ...answers,
  });

// Two files without a number agree on undefined: the set has one element, but that is no patient.
test.each<[who: string, files: LibraryFile[], expected: string | undefined]>([
  ["one patient", [fileOf(1, "9434765919"), fileOf(2, "9434765919")], "9434765919"],
  ["two patients", [fileOf(1, "9434765919"), fileOf(2, "9434765870")], undefined],
  ["people without a number", [fileOf(1), fileOf(2)], undefined],
  ["nobody", [], undefined],
])("files of %s", (_who, files, expected) => {
  expect(patientOfAll(List(files))).toBe(expected);
});

test.each([
  ["the user's own files", true, [LOOK_UP]],
  ["the practice's files, whose check fails", false, [VERIFY, LOOK_UP]],
])("a case with %s", async (_whose, areOwn, asked) => {
  // The check is set to fail in both rows. Own files don't ask for it; for the practice's files
  // the look-up has to follow all the same.
  const { dispatch, getState, requests } = start({ [VERIFY]: failure(500) });
  await startCaseWithFiles(dispatch, FILES, areOwn);
  expect(requests.map(([name]) => name)).toEqual(asked);
  expect(getState().getIn(["livecall", "stagedFiles"])).toEqual(FILES);
});

test("a written case that is kept gets no files of another patient", async () => {
  const { dispatch, getState, requests } = start();
  // With a written case in the wizard, cancelling asks first. The answer no keeps that case, so
  // nothing may be requested or staged.
  dispatch(LiveCallActions.Actions.ConsultingByMail("text"));
  const starting = startCaseWithFiles(dispatch, FILES, true);
  await answerConfirmation({ dispatch, getState }, false);
  await starting;
  expect(requests).toEqual([]);
  expect(getState().getIn(["livecall", "stagedFiles"]).size).toBe(0);
});

test("a case that was begun during the check is left alone", async () => {
  const check = laterAnswer();
  const { dispatch, requests } = start({ [VERIFY]: check.answer });
  const starting = startCaseWithFiles(dispatch, FILES, false);
  // Waits until the check has been sent, so that the cancelling falls between the claim on the
  // wizard and the look-up.
  await expect.poll(() => requests).toHaveLength(1);
  await dispatch(LiveCallActions.Actions.Cancel());
  // The check succeeds, but the wizard has changed hands by now: the count must stay at 1, without
  // a look-up.
  check.give({});
  await starting;
  expect(requests).toHaveLength(1);
});
