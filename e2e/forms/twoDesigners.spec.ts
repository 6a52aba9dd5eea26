/*
 * Lets two managers change the same form at once and checks that the later save merges instead of
 * overwriting. Both pages load the form before either edits it, so the second one saves from a
 * state that the first has already replaced. A name changed on both sides calls for a choice,
 * while both new questions are kept. The last step has one manager delete a form on which the
 * other still has an unsaved edit.
 */
import { FormDesignerPage } from "../pages/FormDesignerPage";
import { expect, test } from "../road";
import { openBrowser } from "../signIn";

test("two managers at one form lose nothing of each other's", async ({ browser, baseURL }) => {
  test.slow();
  const [first, second] = [
    new FormDesignerPage(await openBrowser(browser, baseURL, "manager")),
    new FormDesignerPage(await openBrowser(browser, baseURL, "deputy")),
  ];
  for (const manager of [first, second]) {
    await manager.open();
    await expect(manager.fields.first()).toBeVisible();
  }
  // Counted once, before anyone adds a row. With four rows, for example, both managers add a fifth
  // and put their question into column 1, row 5, so the two are bound to collide.
  const rows = await first.page.getByRole("group", { name: "Rows" }).getByRole("listitem").count();
  const designed = async (manager: FormDesignerPage, name: string, prompt: string): Promise<void> => {
    await manager.name.fill(name);
    await manager.addTrack("Rows");
    await manager.addField("Text", prompt);
    await manager.place({ column: 1, row: rows + 1 });
  };

  await test.step("both rename it, and put a new question into the same place", async () => {
    await designed(first, "Moles", "How large is it?");
    await designed(second, "Lesions", "Does it bleed?");
    await first.save();
    await expect(first.saveButton).toBeDisabled();
  });

  await test.step("the later one sees both names and chooses before anything is saved", async () => {
    await second.save();
    const { dialog } = second;
    await expect(dialog).toContainText("Somebody else has changed this, too");
    // Their name comes first and one's own second.
    await expect(dialog.getByRole("definition")).toHaveText(["Moles", "Lesions"]);
    // Going back saves nothing and keeps the edit, so the next save meets the same conflict and
    // asks again.
    await second.press("Back", dialog);
    await expect(second.name).toHaveValue("Lesions");
    await second.save();
    // The choice settles the name alone. The second manager's question survives it, as the next
    // step shows.
    await second.press("Keep theirs", dialog);
    await expect(second.name).toHaveValue("Moles");
  });

  await test.step("both questions are there, one below the other", async () => {
    const boxOf = async (prompt: string) => {
      const field = second.page.getByRole("button", { name: `Select the field ${prompt}` });
      return (await field.boundingBox()) ?? { y: 0, height: 0 };
    };
    const [large, bleeding] = [await boxOf("How large is it?"), await boxOf("Does it bleed?")];
    // Differing tops would not be enough, since the fields could still overlap. If the first
    // starts at 100 and is 40 high, the other has to start at 140 or lower.
    expect(bleeding.y).toBeGreaterThanOrEqual(large.y + large.height);
  });

  await test.step("a form that was deleted meanwhile is kept as a new one", async () => {
    await second.create("Scars");
    await expect(second.name).toHaveValue("Scars");
    // The first page was loaded before "Scars" existed and has to fetch the list again to select
    // it.
    await first.page.reload();
    await first.selectedForm.selectOption("Scars");
    // The edit is made before the form is deleted, so the second page holds unsaved work on a form
    // that is about to vanish.
    await second.name.fill("Scars and burns");
    await first.press("Delete");
    await first.press("Yes", first.dialog);
    await expect(first.selectedForm.getByRole("option", { name: "Scars", exact: true })).not.toBeAttached();
    await second.save();
    await expect(second.dialog).toContainText("This form has been deleted");
    await second.press("Save as a new form", second.dialog);
    await expect(second.selectedForm.getByRole("option", { name: "Scars and burns" })).toBeAttached();
    await expect(second.saveButton).toBeDisabled();
  });
});
