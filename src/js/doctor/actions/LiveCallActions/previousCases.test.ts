import { expect, test } from "vitest";
import { failure } from "../../../common/actions/fixture";
import { startReferrer } from "../fixture";
import { LiveCallActions } from ".";

const { SharePreviousConsultation, UnsharePreviousConsultation } = LiveCallActions.Actions;

test.each([
  ["attached", SharePreviousConsultation, failure(), [11], true],
  ["taken back", UnsharePreviousConsultation, failure(), [], true],
  ["not attached", SharePreviousConsultation, failure(), [], false],
  ["refused", SharePreviousConsultation, failure(409), [11], false],
])(
  "an earlier case that was %s is ticked as the server has it",
  async (_what, change, answer, sharedCaseIds, isDone) => {
    const { dispatch, getState, tell } = startReferrer({
      "post /consultation/shareConsultation": answer,
      "post /consultation/unshareConsultation": answer,
      "get /consultation/case/40": { call: { id: 40, sharedCaseIds } },
    });
    const before = change === UnsharePreviousConsultation ? [11] : [];
    const after = change === UnsharePreviousConsultation ? [] : [11];
    tell({ type: "EditDraftConsultation", args: { id: 40, step: 5, sharedCaseIds: before } });
    await dispatch(change({ id: 11 }));
    const ticked = getState().getIn(["livecall", "newCall", "sharedCaseIds"])?.toJS() ?? [];
    expect(ticked).toEqual(isDone ? after : before);
    expect(Boolean(getState().getIn(["ui", "showErrorMessage"]))).toBe(!isDone);
  },
);
