/*
 * Holds back server answers to check that late ones change nothing, and checks the words for a
 * case that can't be found.
 */
import { expect, test } from "vitest";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import { startAdministrator } from "../../fixture";
import { VornalixAdminActions } from ".";

const { FindCaseAudit, FindCaseById } = VornalixAdminActions.Actions;

test("a case never shows another one's trail, nor takes the place of what was looked for since", async () => {
  // These two answers are given by hand further down, after another case has been found.
  const [trail, late] = [laterAnswer(), laterAnswer()];
  const { dispatch, admin } = startAdministrator({
    "get /consultation/findCaseById/1": { call: { id: 1 } },
    "get /consultation/findCaseAuditById/1": trail.answer,
    "get /consultation/findCaseById/2": late.answer,
    "get /consultation/findCaseById/3": { call: { id: 3 } },
  });
  await dispatch(FindCaseById("1"));
  // Not awaited here, as both would wait for answers that are still held back.
  const asked = [dispatch(FindCaseAudit({ id: 1, offset: 0 })), dispatch(FindCaseById("2"))];
  // The search for case 2 takes case 1 off the screen before any answer has come.
  expect(admin().get("foundCase")).toBeNull();
  await dispatch(FindCaseById("3"));
  trail.give({ audits: { items: [{ id: 7 }], count: 1 } });
  late.give({ call: { id: 2 } });
  await Promise.all(asked);
  // Compared as a whole: neither the trail of case 1 nor the late case 2 has left anything beside
  // case 3.
  expect(admin().get("foundCase")?.toJS()).toEqual({ call: { id: 3 } });
});

test.each([
  [404, "Could not find a case with that ID"],
  [500, "Unable to complete your request, please try again"],
])("why there is no case: %s", async (status, message) => {
  // The typed text has to stay one segment of the path, so the slash in `../1` is sent as `%2F`.
  const { dispatch, admin } = startAdministrator({ "get /consultation/findCaseById/..%2F1": failure(status) });
  await dispatch(FindCaseById("../1"));
  expect(admin().get("foundCase")?.toJS()).toEqual({ status, message });
});
