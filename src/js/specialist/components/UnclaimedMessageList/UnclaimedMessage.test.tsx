/*
 * Renders one entry of the inbox per row of a table and checks which badges follow the name of the
 * case. A row's details are laid over a plain written case, so it names just what differs from
 * that. The patterns are anchored at the end, so that a surplus badge fails the test as well.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { CaseListEntry } from "../../../common/records/cases/CaseRecord";
import { INITIAL_USER_STATE } from "../../../common/reducers/user";
import { persist } from "../../../common/utils/store/persistent";
import { UnclaimedMessage } from "./UnclaimedMessage";

const CASE: CaseListEntry = { id: 7, type: "TEXT", status: "CREATED", department: "Cardiology" };
const ME = { id: 9, fullname: "Sam Osei" };
const COLLEAGUE = { id: 8, fullname: "Jo Lind" };
const REFERRER = { id: 2, isDoctor: true, practices: [{ id: 1 }] };

/**
 * An unanswered question still has one answer, but an empty one without a user. That is how the
 * rows tell open questions from answered ones.
 */
const asked = (user: object, answeredBy?: object) => ({
  clarified: true,
  lastResponder: COLLEAGUE,
  request: { question: [{ user, answer: answeredBy ? [{ user: answeredBy }] : [{}] }] },
});

async function show(details: object): Promise<void> {
  // The details come last, so a row can replace the type or status of the basic case.
  const message = persist<CaseListEntry>({ ...CASE, ...details });
  const user = INITIAL_USER_STATE.set("id", ME.id);
  await render(<UnclaimedMessage message={message} user={user} onClaimCase={vi.fn()} />);
}

test.each<[string, object, RegExp]>([
  ["written", {}, /dEvedude$/],
  ["urgent by its pathway", { pathwayUrgent: true }, /dEvedude urgent$/],
  ["urgent by its triage hub alone", { triageHubUrgent: true }, /dEvedude urgent$/],
  ["a call-back", { type: "CALL", status: "CALLED", callback: true }, /^Cardiology call back$/],
  ["a call that was passed on", { type: "CALL", status: "COMPLETED", callback: true }, /^Cardiology redirected case$/],
  ["a call", { type: "CALL" }, /^Cardiology$/],
  ["asked about again", asked(REFERRER), /^Cardiology Additional information from requester$/],
  ["asked about again, of nobody", { ...asked(REFERRER), lastResponder: null }, /requester$/],
  ["asked about again, and answered", asked(REFERRER, COLLEAGUE), /^Cardiology dEvedude$/],
  ["asked about again by a specialist", asked({ id: 8 }), /^Cardiology dEvedude$/],
])("a case that is %s", async (_what, details, badges) => {
  await show(details);
  // The name is a button inside the heading, so its parent holds the name and the badges but not
  // the referrer or the start button.
  const heading = page.getByRole("button", { name: "Cardiology" }).element().parentElement;
  // These three words would otherwise stand in the text between the name and the badges.
  const text = heading?.textContent.replace(/border_color|ring_volume|assignment_returned/g, "");
  expect(text?.replace(/\s+/g, " ").trim()).toMatch(badges);
});
