import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { startWith } from "../../common/actions/fixture";
import { chooseFiles } from "../../common/utils/files/chooseFiles";

vi.mock("../../common/utils/files/chooseFiles", () => ({ chooseFiles: vi.fn() }));

const LINK = { id: 1, code: "abc", type: "photo", status: "Interacted", patient: { id: 2 } };
const FIELDS = [
  { id: 1, name: "Where is it?", componentType: "Text" },
  { id: 2, name: "Since when?", componentType: "Text", required: true },
  { id: 3, name: "How many days?", componentType: "Number" },
];

const press = (name: string) => page.getByRole("button", { name, exact: true }).click();
const field = (name: string) => page.getByRole("textbox", { name });

test("on the older page Back loses nothing of a form that is half filled in", async () => {
  document.body.innerHTML = '<div id="root"></div>';
  window.history.replaceState(null, "", "?code=abc&older=true");
  const { requests } = startWith({
    "get /patients/interactions/abc": { success: true, code: "abc", type: "photo" },
    "post /patients/interactions/abc": { ...LINK, questionnaire: { id: 1, name: "Your skin", fields: FIELDS } },
  });
  vi.mocked(chooseFiles).mockResolvedValue([new File(["x"], "rash.mp4", { type: "video/mp4" })]);
  await import("../main");
  window.PatientApplication?.();

  await page.getByLabelText("Day").fill("۱");
  await page.getByLabelText("Month").fill("۲");
  await page.getByLabelText("Year").fill("۱۹۵۰");
  await press("Continue");
  await expect.poll(() => requests.at(-1)?.[1]).toMatchObject({ dateOfBirth: "01/02/1950" });
  await press("Take or choose pictures");
  await expect.element(page.getByRole("button", { name: "Remove rash.mp4" })).toBeVisible();
  await press("Continue");

  await field("Where is it?").fill("Left shin");
  await press("Back");
  await expect.element(page.getByRole("heading", { name: "Send your pictures" })).toBeVisible();
  await press("Continue");
  await expect.element(field("Where is it?")).toHaveValue("Left shin");

  await field("Where is it?").fill("Right shin");
  window.history.back();
  await expect.element(page.getByRole("heading", { name: "Send your pictures" })).toBeVisible();
  await press("Continue");
  await expect.element(field("Where is it?")).toHaveValue("Right shin");
  await press("Continue");
  await expect.element(field("Since when?")).toBeVisible();

  await field("How many days?").fill("1,5");
  await press("Back");
  await press("Stay");
  await field("How many days?").fill("۱۵");

  await field("Since when?").fill("May");
  await press("Continue");
  await expect.element(page.getByRole("heading", { name: "Check before you send" })).toBeVisible();
  await expect.element(page.getByRole("main")).toHaveTextContent(/Right shin.*May.*15/);
});
