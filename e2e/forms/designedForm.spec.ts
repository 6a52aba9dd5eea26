/*
 * Has a manager design a form with one arrangement for desks and another for phones, then refers
 * two patients with it and reads both cases as a specialist. The steps build on one another: the
 * form must be saved and given to the pathway before the wizard can ask with it, and the ids that
 * the two sendings return lead the specialist to the cases. Manager, GP and specialist each get a
 * page of their own from openBrowser, while the GP's page serves both screen sizes.
 */
import type { Locator } from "@playwright/test";
import { FormDesignerPage } from "../pages/FormDesignerPage";
import { SpecialistPage } from "../pages/SpecialistPage";
import { WizardPage } from "../pages/WizardPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

/**
 * One accessible name finds the picture in the designer and in the wizard, so both must show it
 * under the same words.
 */
const PICTURE = { name: "For this question" };

/**
 * A question without a box gets NaN for both numbers. Comparisons with NaN are false, so
 * toBeLessThan fails then, instead of passing on an invented position.
 */
async function placeOf(question: Locator): Promise<{ x: number; y: number }> {
  const { x = Number.NaN, y = Number.NaN } = (await question.boundingBox()) ?? {};
  return { x, y };
}

test("a pathway asks with the form that its manager has designed, on wide and narrow screens", async ({
  browser,
  baseURL,
}) => {
  test.slow();
  const manager = new FormDesignerPage(await openBrowser(browser, baseURL, "manager"));
  await manager.open();

  await test.step("a question, a choice with a picture, and what is asked after one of its answers", async () => {
    await manager.create("Rash");
    await expect(manager.name).toHaveValue("Rash");
    await manager.addTrack("Columns");
    await manager.page.getByRole("spinbutton", { name: "Size of column 2" }).fill("1");
    await manager.addTrack("Rows");
    await manager.addField("Short Text", "Where is it?");
    await manager.place({ column: 1, row: 1 });
    await manager.addField("Radio Buttons", "Does it itch?");
    await manager.place({ column: 2, row: 1 });
    await manager.setting("Options").fill("No\nYes");
    // Listening starts before the press, because a chooser that opened earlier would go unnoticed.
    // The promise is awaited further down, once the bytes for the file are ready.
    const chooser = manager.page.waitForEvent("filechooser");
    await manager.press("Choose the desktop picture");
    // A screenshot is a real PNG, so the upload needs no picture file kept beside the test.
    const buffer = await manager.page.screenshot();
    await (await chooser).setFiles({ name: "rash.png", mimeType: "image/png", buffer });
    await expect(manager.page.getByRole("img", PICTURE)).toBeVisible();
    await manager.addField("Short Text", "Since when does it itch?");
    await manager.place({ column: 1, row: 2 });
    // These two selections tie the third question to the answer "Yes". The wizard steps rely on
    // it: the question stays hidden until "Yes" is checked, and the case answered with "No" must
    // not contain it.
    await manager.page.getByRole("combobox", { name: "Dependent field" }).selectOption("Does it itch?");
    await manager.page.getByRole("combobox", { name: "Dependent value" }).selectOption("Yes");
  });

  await test.step("phones ask in another order", async () => {
    await manager.page.getByRole("tab", { name: "Mobile" }).click();
    await manager.addTrack("Rows");
    await manager.addTrack("Rows");
    // The index counts from 0 and rows from 1, so the three prompts go to rows 1, 2 and 3. "Where
    // is it?" ends up last here, though it shares row 1 with the itch question at a desk.
    for (const [index, prompt] of ["Does it itch?", "Since when does it itch?", "Where is it?"].entries()) {
      await manager.select(prompt);
      await manager.place({ column: 1, row: index + 1 });
    }
    await manager.save();
    await expect(manager.saveButton).toBeDisabled();
  });

  await test.step("one pathway uses it", () => manager.useFor("Rashes and eczema"));

  const gp = await openBrowser(browser, baseURL, "registrar");
  const wizard = new WizardPage(gp);
  const question = (name: string): Locator => gp.getByRole("textbox", { name });
  // Radio buttons carry the names of their options, so "No" stands in for the whole itch question
  // when places are compared.
  const choice = gp.getByRole("radio", { name: "No" });

  const itching = await test.step("at a desk the questions stand side by side", async () => {
    await wizard.choose("Rashes and eczema", "dEvedude");
    await expect(gp.getByRole("img", PICTURE)).toBeVisible();
    // Boxes are measured once, without retrying, which is why the picture is awaited first.
    const [where, itch] = [await placeOf(question("Where is it?")), await placeOf(choice)];
    expect(where.x).toBeLessThan(itch.x);
    await expect(question("Since when does it itch?")).toBeHidden();
    await question("Where is it?").fill("Both elbows");
    await gp.getByRole("radio", { name: "Yes" }).check();
    await question("Since when does it itch?").fill("Two weeks");
    return wizard.send();
  });

  const calm = await test.step("on a phone they stand in the phone's order", async () => {
    // The narrow size is set before the page is loaded again, so the wizard starts out on a
    // phone's screen.
    await gp.setViewportSize({ width: 390, height: 844 });
    await gp.goto("/doctor");
    await wizard.choose("Rashes and eczema", "dEvedude");
    await expect(gp.getByRole("img", PICTURE)).toBeVisible();
    expect((await placeOf(choice)).y).toBeLessThan((await placeOf(question("Where is it?"))).y);
    await question("Where is it?").fill("Left knee");
    await choice.check();
    return wizard.send();
  });

  await test.step("the specialist reads every answer", async () => {
    const samuel = new SpecialistPage(await openBrowser(browser, baseURL, "specialist"));
    // Both patterns expect "Where is it?" before "Does it itch?", even for the case sent from the
    // phone, which asked the other way round. The s flag lets the dot cross line breaks, and the
    // lookahead in the second pattern refuses any "Since when" after the itch question. Inside
    // this loop, choice is the option's name and no longer the radio button from above.
    for (const [id, choice, texts] of [
      [itching, "Yes", /Where is it\?\s*Both elbows.*Does it itch\?.*Since when does it itch\?\s*Two weeks/s],
      [calm, "No", /Where is it\?\s*Left knee.*Does it itch\?(?!.*Since when)/s],
    ] as const) {
      await samuel.page.getByRole("button", { name: "Latest case" }).click();
      await samuel.start(id).click();
      await expect(samuel.openCase).toContainText(texts);
      await expect(samuel.openCase.getByRole("radio", { name: choice })).toBeChecked();
      // Loading the start page again leaves the open case, so that the next turn finds the list.
      await samuel.page.goto("/specialist");
    }
  });
});
