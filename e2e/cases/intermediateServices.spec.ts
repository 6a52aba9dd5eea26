/*
 * Two members of a service share its cases: Morag gives out appointments and assigns a case to
 * Karim, who completes it. Both work in their own browser on the same stored cases, so the last
 * step depends on the assignment made in the first. In between, Morag's filters are tried, and
 * they stay set in her page from then on. The helpers take the person or the row they act on, so
 * that the same steps serve both.
 */
import type { Locator } from "@playwright/test";
import { SpecialistPage } from "../pages/SpecialistPage";
import { expect, test } from "../road";
import { openBrowser, signIn } from "../signIn";

test("the members of a service that passes cases on share them out and complete them", async ({ browser, baseURL }) => {
  const morag = new SpecialistPage(await openBrowser(browser, baseURL, "triage"));
  // Karim's browser is set to UTC to bring out dates that shift between time zones; the July date
  // further down relies on it.
  const karim = new SpecialistPage(await (await browser.newContext({ baseURL, timezoneId: "UTC" })).newPage());
  await signIn(karim.page, "headaches");
  const tab = ({ page }: SpecialistPage, name: string) => page.getByRole("tab", { name });
  const row = ({ page }: SpecialistPage, patient: string): Locator =>
    page.getByRole("row").filter({ hasText: patient });
  const appointment = (shown: Locator) => shown.getByRole("textbox", { name: "Date of appointment" });
  const press = (shown: Locator, name: string) => shown.getByRole("button", { name, exact: true }).click();
  const demir = row(morag, "Yusuf Demir");

  await test.step("a case gets an appointment and somebody to deal with it, and keeps both", async () => {
    await appointment(demir).fill("15/02/2030");
    await appointment(demir).press("Tab");
    // Pressed right after the date, without waiting for it to be saved, so the two changes may
    // overlap. Neither may overwrite the other.
    await press(demir, "Assign");
    await morag.page.getByRole("tooltip").getByRole("button", { name: "Karim Nasser" }).click();
    await expect(demir).toContainText("Karim Nasser");
    await expect(appointment(demir)).toHaveValue("15/02/2030");
    // The case is Karim's now, so Morag cannot complete it.
    await expect(demir.getByRole("button", { name: "Complete case" })).toBeDisabled();

    await appointment(demir).fill("");
    const saved = morag.page.waitForResponse(/updateConsultation/);
    await appointment(demir).press("Tab");
    await saved;
    // After the reload the row shows what the server holds: the date was really cleared, and
    // clearing it did not take the assignment away.
    await morag.page.reload();
    await expect(demir).toContainText("Karim Nasser");
    await expect(appointment(demir)).toHaveValue("");
  });

  await test.step("what is filtered stays filtered after a change", async () => {
    await press(morag.page.getByRole("tabpanel"), "Filter by pathway");
    // Yusuf Demir's case is on this pathway, so its row shows whether the filter is at work.
    await morag.page.getByRole("checkbox", { name: "Headache", exact: true }).uncheck();
    await expect(demir).toBeHidden();
    const osborne = row(morag, "Pearl Osborne");
    await appointment(osborne).fill("16/02/2030");
    await appointment(osborne).press("Tab");
    // Checked after a change to another case. A list that was loaded again without the filter
    // would show a different number.
    await expect(tab(morag, "Shared inbox")).toHaveText("Shared inbox (5)");
  });

  await test.step("a date that is typed is looked for while it is typed", async () => {
    await press(morag.page.getByRole("tabpanel"), "Filter by referrer send date");
    const until = morag.page.getByRole("textbox", { name: "Last day" });
    // Eight digits without slashes; the field puts them in itself, so 01022020 becomes 01/02/2020.
    await until.pressSequentially("01022020");
    await expect(until).toHaveValue("01/02/2020");
    // Neither Tab nor Enter was pressed. No case was sent as early as that day, so the empty list
    // shows that the typed date is already in use.
    await expect(tab(morag, "Shared inbox")).toHaveText("Shared inbox (0)");
  });

  await test.step("whoever has a case completes it, and finds its appointment on the same day", async () => {
    await tab(karim, "My cases").click();
    const saved = karim.page.waitForResponse(/updateConsultation/);
    // A day in summer, when midnight in London is 23:00 of the day before in UTC. A date passed on
    // as a moment in time could come back as 14/07/2030.
    await appointment(row(karim, "Yusuf Demir")).fill("15/07/2030");
    // The date must be stored before the case is completed, as it is looked for among the
    // completed cases.
    await saved;
    await press(row(karim, "Yusuf Demir"), "Complete case");
    await karim.chooseOutcome("Advice given");
    await karim.openCase.getByRole("textbox", { name: "Advice" }).fill("Stop it at once, and begin amitriptyline.");
    await press(karim.openCase, "Send response");
    await expect(tab(karim, "My cases")).toHaveText("My cases (2)");
    await tab(karim, "Completed cases").click();
    await expect(row(karim, "Yusuf Demir")).toContainText("15/07/2030");
    await press(row(karim, "Yusuf Demir"), "View case");
    await expect(karim.dialog).toContainText("Stop it at once, and begin amitriptyline.");
  });
});
