/*
 * Runs the Reassignment Rules settings through one long scenario in a browser: a failed load and
 * its retry, a choice that is discarded, a move to another specialist and a choice by keyboard.
 * Ada has no rules of her own and Zoe has one, so the same target services must show different
 * choices for the two. Later steps rely on the tab and the state that earlier ones leave behind.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../../../../common/actions/fixture";
import type { ServiceUserEntry } from "../../../../../common/records/services/ServiceRecord";
import { ADDRESS } from "../../../../actions/fixture";
import { openSettings } from "../../fixture";

const specialist = (id: number, name: string, ifCustomerRule: boolean): ServiceUserEntry => ({
  id,
  name,
  fullname: name,
  username: `${id}@nhs.test`,
  ifCustomerRule,
});
const ADA = specialist(1, "Ada Ash", false);
const ZOE = specialist(2, "Zoe Zand", true);

/**
 * Ada falls back on the department rule and so sees "Both" for Cardiology. Zoe's own rule takes
 * the place of that one: she sees "Shared inbox" for Renal and "Cannot reassign" for Cardiology,
 * for which she has no rule.
 */
const RULES = {
  targets: [
    { id: 31, name: "Cardiology" },
    { id: 40, name: "Renal" },
  ],
  departmentRules: [{ department: { id: 31 }, targetDepartment: { id: 31, name: "Cardiology" }, target: "All" }],
  rules: [
    { department: { id: 31 }, specialist: { id: 2 }, targetDepartment: { id: 40, name: "Renal" }, target: "Inbox" },
  ],
};

test("a specialist's rules are found and changed by the keyboard, once they could be loaded", async () => {
  // Answers are handed out in order: the first request fails, and the one after "Try again" gets
  // the rules.
  const answers: unknown[] = [failure(500), RULES];
  const { getState, submitted } = await openSettings(
    "Reassignment Rules",
    { specialists: [ADA, ZOE] },
    { [`get ${ADDRESS}/reassignments`]: () => answers.shift() },
  );
  await page.getByText("Try again").click();
  // A locator is resolved at each use, so this means whichever tab is selected at that moment:
  // Ada's here, Zoe's further down.
  const chosen = page.getByRole("tablist").last().getByRole("tab", { selected: true });
  // Ada comes first in the list of specialists, so she is shown before anyone is chosen, although
  // Zoe's tab stands above hers.
  await expect.element(chosen).toHaveTextContent("Ada AshDefault rules");
  const cardiology = page.getByRole("radiogroup", { name: "Cardiology" });
  await expect.element(cardiology.getByRole("radio", { name: "Both" })).toBeChecked();
  await cardiology.getByRole("radio", { name: "Cannot reassign" }).click();
  await expect.element(cardiology.getByRole("radio", { name: "Cannot reassign" })).toBeChecked();
  await page.getByRole("button", { name: "Discard changed" }).click();
  await expect.element(cardiology.getByRole("radio", { name: "Both" })).toBeChecked();

  // Whoever has rules of their own stands first.
  (chosen.element() as HTMLElement).focus();
  // The tabs run Default rules, Zoe, Ada, so one step up from Ada reaches Zoe, and Enter chooses
  // her.
  await userEvent.keyboard("{ArrowUp}{Enter}");
  await expect.element(chosen).toHaveTextContent("Zoe ZandCustom rules");
  await expect.element(page.getByRole("button", { name: "Reset to default rules" })).toBeVisible();
  // Renal is another service than the one being configured, so its choices are hidden until this
  // click.
  await page.getByRole("button", { name: "Show other services" }).click();
  await expect.element(cardiology.getByRole("radio", { name: "Cannot reassign" })).toBeChecked();
  const renal = page.getByRole("radiogroup", { name: "Renal" });
  await expect.element(renal.getByRole("radio", { name: "Shared inbox" })).toBeChecked();

  await renal.getByRole("radio", { name: "Shared inbox" }).click();
  // The choices run "Cannot reassign", "Shared inbox", "Specialist", "Both", so one step right of
  // "Shared inbox" is "Specialist". The Enter after it must not submit anything.
  await userEvent.keyboard("{ArrowRight}{Enter}");
  const rules = getState().get("service").get("reassignmentRules")?.get("rules").toJS();
  // Still a single rule: the new choice changes Zoe's rule for Renal and doesn't add a second one.
  expect(rules).toEqual([{ ...RULES.rules[0], target: "Specialist" }]);
  expect(submitted).not.toHaveBeenCalled();
});
