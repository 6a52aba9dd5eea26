/*
 * A browser test of who is rung as a specialist goes on call, pauses and resumes. Two specialists
 * of one service have their pages open at the same time, while a third party invites by requests
 * alone. After each change of state a new call is made and the alerts on both pages are compared.
 * Calls are refused before the next one is made, so that no old alert is taken for a new one.
 */
import { FarEnd } from "../calls/FarEnd";
import { SpecialistPage } from "../pages/SpecialistPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

/** A pause that ended with the last minute of the day would be shown as one for the whole day. */
function minutesOfPause(): number {
  // At 23:39 a pause of 20 minutes would end at 23:59, so the minutes 34 to 44 get 30, which ends
  // at 00:09. The range is wider than that one minute because time passes before the press. The
  // hour is not looked at, so the same choice is made all day.
  const minute = new Date().getMinutes();
  return minute > 33 && minute < 45 ? 30 : 20;
}

test("a specialist goes on call, is rung, and pauses without being rung", async ({ browser, baseURL }) => {
  const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
  const leila = new SpecialistPage(await openBrowser(browser, baseURL, "colleague"));
  const { page } = leila;
  const farEnd = new FarEnd(page.request, "Dermatology");
  const invitationOf = (each: SpecialistPage) =>
    each.page.getByRole("alert").filter({ hasText: "is inviting you to a video call" });
  const refuse = (each: SpecialistPage) => invitationOf(each).getByRole("button", { name: "Refuse" }).click();

  await test.step("off call, only the colleague hears of a call", async () => {
    await expect(page.getByRole("button", { name: "Go on call" })).toBeVisible();
    await expect(samuel.page.getByRole("button", { name: "On Call", exact: true })).toBeVisible();
    await farEnd.do("invite");
    // Refusing waits until the alert is there. The check that follows thus comes after the call
    // has gone out, not before.
    await refuse(samuel);
    await expect(invitationOf(leila)).toBeHidden();
  });

  await test.step("on call, both do", async () => {
    await page.getByRole("button", { name: "Go on call" }).click();
    await expect(page.getByText(/On call until .+ for Dermatology/)).toBeVisible();
    await farEnd.do("invite");
    await refuse(leila);
    // This alert has to outlast the other one's refusal, or there would be nothing left to press.
    await refuse(samuel);
  });

  await test.step("which an upright tablet shows as well", async () => {
    // The size stays for the steps that follow.
    await page.setViewportSize({ width: 800, height: 1100 });
    await expect(page.getByRole("button", { name: "On Call", exact: true })).toBeVisible();
  });

  await test.step("during a pause the colleague is alone again", async () => {
    // Asked once, so that the menu entry and the message name the same length even if the minute
    // changes in between.
    const minutes = minutesOfPause();
    await page.getByRole("button", { name: "Pause calls" }).click();
    await page.getByRole("menuitem", { name: `Pause for ${minutes} minutes` }).click();
    await expect(page.getByText(`You will not receive calls for the next ${minutes} minutes.`)).toBeVisible();
    await expect(page.getByRole("button", { name: "Paused" })).toBeVisible();
    await farEnd.do("invite");
    await refuse(samuel);
    await expect(invitationOf(leila)).toBeHidden();
  });

  await test.step("and after it, both hear of calls", async () => {
    await page.getByRole("button", { name: "Resume calls" }).click();
    await page.getByRole("menuitem", { name: "Resume" }).click();
    await expect(page.getByRole("button", { name: "On Call", exact: true })).toBeVisible();
    await farEnd.do("invite");
    await expect(invitationOf(leila)).toBeVisible();
  });
});
