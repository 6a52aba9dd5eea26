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
