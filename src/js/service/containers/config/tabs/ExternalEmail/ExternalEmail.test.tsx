/*
 * Tests the External Email settings in a browser, in two scenarios that both open an external
 * service with one pathway. The first moves the pathway from inherited addresses to one of its own
 * and then edits that by keyboard. The second puts mark-up and placeholders into the template and
 * a sample, and checks what the preview makes of them.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { openSettings } from "../../fixture";

const EXTERNAL = { isExternal: true, pathways: [{ id: 1, name: "Glaucoma" }] };

const address = page.getByRole("textbox", { name: "Enter email address" });
/**
 * Reads the document anew at each call, so that expect.poll can wait for the list to change.
 */
const addresses = () => [...document.querySelectorAll("form li")].map(({ textContent }) => textContent);

test("a pathway's first own address takes the place of the inherited ones, which it can't change", async () => {
  const { edited, submitted } = await openSettings("External Email", {
    ...EXTERNAL,
    externalEmailAddresses: ["a@nhs.test", "b@nhs.test"],
  });
  await page.getByText("Glaucoma").click();
  await expect.poll(addresses).toEqual(["a@nhs.test", "b@nhs.test"]);
  await expect.element(page.getByRole("button", { name: "Edit email address" }).first()).toBeDisabled();

  // The box trims at each change, so Enter tries to add "c@nhs", which is refused with an alert.
  await userEvent.type(address, "  c@nhs{Enter}");
  await expect.element(page.getByText("Please make sure you enter a valid email address")).toBeVisible();
  await page.getByRole("dialog").getByRole("button").click();
  await userEvent.type(address, ".test {Enter}");
  await expect.poll(addresses).toEqual(["c@nhs.test"]);

  await page.getByRole("button", { name: "Edit email address" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox").fill(" d@nhs.test ");
  await userEvent.keyboard("{Enter}");
  await expect.element(dialog).not.toBeInTheDocument();
  expect(edited().pathways?.[0]?.externalEmailAddresses).toEqual(["d@nhs.test"]);
  // Enter has been pressed in the address box and in the dialog by now, and neither may have led
  // to `submitted`.
  expect(submitted).not.toHaveBeenCalled();
});

test("neither the template nor a sample runs in the preview, and a sample fills no other placeholder", async () => {
  // The dollar is escaped to get the literal placeholder text, such as ${caseId}, instead of an
  // interpolation.
  const placeholder = (key: string) => `\${${key}}`;
  const externalEmailTemplate = `<p onclick="alert(1)">${placeholder("caseId")}, ${placeholder("caseId")}: ${placeholder("patientName")}, ${placeholder("other")}</p><script>alert(1)</script>`;
  await openSettings("External Email", { ...EXTERNAL, externalEmailTemplate });
  await page.getByRole("button", { name: "Preview" }).click();
  const preview = page.getByRole("region", { name: "Preview" });
  // caseId stands twice in the template to show that a repeated placeholder is filled each time;
  // `other` is no known key and stays as written.
  await expect.element(preview).toHaveTextContent(`9991234, 9991234: Preview_Patient, ${placeholder("other")}`);

  const typed = `<img src="x">${placeholder("patientName")}`;
  await page.getByRole("textbox", { name: "caseId" }).fill(typed);
  await expect.element(preview).toHaveTextContent(`${typed}, ${typed}: Preview_Patient, ${placeholder("other")}`);
  // The logo is an img directly in the region, so the selector looks for images just within its
  // div children.
  expect(preview.element().querySelectorAll(":scope > div img, script, [onclick]")).toHaveLength(0);
});
