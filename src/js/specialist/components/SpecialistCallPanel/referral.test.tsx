/*
 * Renders useReferral with successive versions of one case and compares by identity, since a
 * memoised column is spared only by getting the very same object.
 */
import { expect, test } from "vitest";
import { renderHook } from "vitest-browser-react";
import { patch, persist } from "../../../common/utils/store/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { useReferral } from "./referral";

const CASE: OpenCase = {
  id: 5,
  type: "TEXT",
  status: "ASSIGNED",
  request: { fieldValues: [{ field: { id: 1, componentType: "Text" }, value: "A rash" }] },
  folder: { id: 3, unreadFileIds: [7] },
};

test("what is typed into the report, and a refresh that brings nothing new, leave the referral as it is", async () => {
  const open = persist(CASE);
  const { result, rerender } = await renderHook((shown: typeof open = open) => useReferral(shown));
  const first = result.current;
  expect(first).toEqual(CASE);

  // Both fields are among those that useReferral leaves out, so nothing remains that differs.
  await rerender(patch(open, { draftSummary: persist({ fieldValues: [] }), hasUnsavedEdits: true }));
  expect(result.current).toBe(first);
  // A deep copy shares no object with the first case: equal content has to be enough.
  await rerender(persist(structuredClone(CASE)));
  expect(result.current).toBe(first);

  // Only the folder may become a new object; the request beside it has to survive.
  await rerender(patch(open, { folder: persist({ id: 3, unreadFileIds: [] }) }));
  expect(result.current.folder).toEqual({ id: 3, unreadFileIds: [] });
  expect(result.current.request).toBe(first.request);
});
