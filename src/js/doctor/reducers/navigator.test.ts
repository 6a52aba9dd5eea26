/*
 * Checks through the doctor's store how the navigator's answers, advice and open pathway change
 * together: an answer given again cuts the path off there and clears its outcome, and a hub picked
 * on the map moves the pathway over to the navigator.
 */
import { expect, test } from "vitest";
import type { PathwayOffer } from "../../common/records/services/ServiceOffer";
import { persist } from "../../common/utils/store/persistent";
import { storeAfter } from "./fixture";

/**
 * Persisted once and shared, because toBe below compares by identity.
 */
const PATHWAY = persist<PathwayOffer>({ id: 3, name: "Knee pain" });

test("another answer to an earlier question starts the path anew from there", () => {
  const { tell, getState } = storeAfter(
    { type: "ShowNavigator", args: PATHWAY },
    { type: "ChangeAnswer", args: { index: 0, value: "Yes" } },
    { type: "ChangeAnswer", args: { index: 1, value: "Yes" } },
    { type: "Advise", args: "Please suggest physiotherapy to patient" },
  );
  expect(getState().getIn(["navigator", "answers"])?.toJS()).toEqual(["Yes", "Yes"]);
  // Index 0 keeps none of the two former answers before "No" is added.
  tell({ type: "ChangeAnswer", args: { index: 0, value: "No" } });
  expect(getState().getIn(["navigator", "answers"])?.toJS()).toEqual(["No"]);
  expect(getState().getIn(["navigator", "advise"])).toBeNull();
});

test("a triage hub chosen on the map is shown by the navigator", () => {
  const navigator = storeAfter({ type: "ShowTriagehubMap", args: PATHWAY }, { type: "Refer", args: "A&E Referral" })
    .getState()
    .get("navigator");
  expect(navigator.get("showNavigator")).toBe(PATHWAY);
  expect(navigator.get("showTriagehubMap")).toBeNull();
});
