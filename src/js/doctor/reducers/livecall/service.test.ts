import { expect, test } from "vitest";
import { storeAfter } from "../fixture";

test("what a referrer expects of a call is forgotten with the choice that it was said for", () => {
  const { tell, getState } = storeAfter(
    { type: "SelectedSpeciality", args: { specialityId: 1 } },
    { type: "UpdateReasonOfCall", args: "Make a referral" },
  );
  const reason = (): string | undefined => getState().getIn(["livecall", "newCall", "reasonOfCall"]);
  expect(reason()).toBe("Make a referral");
  tell({ type: "SelectedSpeciality", args: { specialityId: 2 } });
  expect(reason()).toBeUndefined();
});
