/*
 * Runs sharing and un-sharing of an earlier case against a pretend server and compares the ticks
 * in the new call with what that server holds. The first test varies how the request fails and
 * what the case holds when it is read again. The second lets un-sharing overlap with two saves of
 * the draft and looks at the server's own set in the end.
 */
import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { saveNow } from "../draftSaving";
import { laterAnswer, startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { ChangeInputFormValue, SharePreviousConsultation, UnsharePreviousConsultation } = LiveCallActions.Actions;

// The fourth column is what the server's copy of case 40 lists, the last whether the change counts
// as done. In the refused row the copy lists 11 and yet nothing is ticked, because a 409 is taken
// as an answer and the case isn't read again.
test.each([
  ["attached", SharePreviousConsultation, failure(), [11], true],
  ["taken back", UnsharePreviousConsultation, failure(), [], true],
  ["not attached", SharePreviousConsultation, failure(), [], false],
  ["refused", SharePreviousConsultation, failure(409), [11], false],
  ["not taken back", UnsharePreviousConsultation, failure(500), [11], false],
])(
  "an earlier case that was %s is ticked as the server has it",
  async (_what, change, answer, sharedCaseIds, isDone) => {
    const { dispatch, getState, tell } = startReferrer({
      "post /consultation/shareConsultation": answer,
      "post /consultation/unshareConsultation": answer,
      "get /consultation/case/40": { call: { id: 40, sharedCaseIds } },
    });
    // Un-sharing starts from a ticked case, so a failed one must bring the tick back.
    const before = change === UnsharePreviousConsultation ? [11] : [];
    const after = change === UnsharePreviousConsultation ? [] : [11];
    tell({ type: "EditDraftConsultation", args: { id: 40, step: 5, sharedCaseIds: before } });
    await dispatch(change({ id: 11 }));
    const ticked = getState().getIn(["livecall", "newCall", "sharedCaseIds"])?.toJS() ?? [];
    expect(ticked).toEqual(isDone ? after : before);
    expect(Boolean(getState().getIn(["ui", "showErrorMessage"]))).toBe(!isDone);
  },
);

test("an earlier case that is taken back while the draft saves itself isn't shared again", async () => {
  const shared = new Set([11]);
  const slow = laterAnswer();
  const { dispatch, tell } = startReferrer({
    "post /consultation/saveDraft": async ({ sharedConsultations }: { sharedConsultations: number[] }) => {
      // Both saves wait here for the same answer, so the first is still under way when the case is
      // taken back.
      await slow.answer;
      for (const id of sharedConsultations) shared.add(id);
      return { success: true };
    },
    "post /consultation/unshareConsultation": ({ sharedId }: { sharedId: number }) => {
      shared.delete(sharedId);
      return { consultation: { id: 40 } };
    },
  });
  tell({ type: "EditDraftConsultation", args: { id: 40, step: 5, sharedCaseIds: [...shared] } });
  dispatch(ChangeInputFormValue({ id: 4, value: "Itches" }));
  const saving = saveNow();
  const takingBack = dispatch(UnsharePreviousConsultation({ id: 11 }));
  // The second save must carry the draft without 11, or it would add 11 again after the un-sharing
  // has removed it.
  dispatch(ChangeInputFormValue({ id: 4, value: "Itches at night" }));
  const savingAgain = saveNow();
  slow.give({});
  await Promise.all([saving, takingBack, savingAgain]);
  expect([...shared]).toEqual([]);
});
