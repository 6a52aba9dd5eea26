/*
 * Drives the Communication tab in a browser and compares the edited configuration with what the
 * screen shows. The tests follow settings down from service to pathway to hub: contact methods
 * that fall back to the service, the notice about nodes that stay open, and the urgent switch of a
 * hub. Each test opens a tree of its own through openSettings.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { openSettings } from "../fixture";

const SERVICE = { supportsCall: true, callStrategy: "Parallel" } as const;

test("a pathway without contact of its own has signposting under the inherited ticks, and a strategy once it has", async () => {
  const { edited, getState } = await openSettings("Communication", {
    ...SERVICE,
    pathways: [{ id: 1, name: "Murmurs", signposting: "<p>Ring first</p>" }],
  });
  const murmurs = () => edited().pathways?.[0];
  await page.getByText("Murmurs").click();
  const signposting = page.getByRole("textbox", { name: "Signposting" });
  const call = page.getByRole("checkbox", { name: "Direct Call", exact: true });
  await expect.element(call).toBeChecked();
  // Entering the editor and leaving it again must not count as an edit, so hasChanges has to be
  // false until the text is cleared.
  await userEvent.click(signposting);
  await userEvent.tab();
  expect(getState().get("service").get("configuration").get("hasChanges")).toBe(false);
  await userEvent.clear(signposting);
  expect(murmurs()?.signposting).toBeNull();

  // The box starts ticked by inheritance alone. The first click stores false for the pathway and
  // the second stores true, now a value of its own, so signposting gives way to the call strategy.
  await call.click();
  await call.click();
  await expect.element(signposting).not.toBeInTheDocument();
  await expect.element(page.getByRole("radio", { name: "Parallel", exact: true })).toBeChecked();
  await page.getByRole("radio", { name: "Random", exact: true }).click();
  expect(murmurs()).toMatchObject({ supportsCall: true, callStrategy: "Random" });
  await page.getByRole("button", { name: "clear" }).click();
  await expect.element(page.getByRole("radio", { name: "Parallel", exact: true })).toBeChecked();
  expect(murmurs()?.callStrategy).toBeNull();
});

test("whoever closes a service reads which pathways stay open, also by a hub alone", async () => {
  const children = { id: 3, name: "Children", supportsMail: true };
  // Once mail closes at the service, Acne is listed for its own tick and Moles for its hub
  // Children, although Moles itself has mail off. Rashes sets nothing, so it closes along and
  // stays out.
  const pathways = [
    { id: 1, name: "Acne", supportsCall: true, supportsMail: true },
    { id: 2, name: "Moles", supportsMail: false, triageHubs: [children, { id: 4, name: "Adults" }] },
    { id: 5, name: "Rashes" },
  ];
  await openSettings("Communication", { ...SERVICE, supportsMail: true, pathways });
  const notice = page.getByRole("group", { name: "Supported methods" }).getByRole("status");
  const text = (names: string) => `Some methods are off here but still on for: ${names}`;
  const mail = page.getByRole("checkbox", { name: "dEvedude", exact: true });
  await expect.element(notice).toHaveTextContent(/^$/);
  await mail.click();
  await expect.element(notice).toHaveTextContent(text("Acne, Moles"));

  // Seen from Moles, the notice names hubs instead of pathways. Ticking mail for Moles then leaves
  // no method that is off here and on below.
  await page.getByText("Moles", { exact: true }).click();
  await expect.element(notice).toHaveTextContent(text("Children"));
  await mail.click();
  await expect.element(notice).toHaveTextContent(/^$/);
});

test("under an urgent pathway an urgent hub stays urgent", async () => {
  const triageHubs = [{ id: 1, name: "Children", supportsCall: true }];
  await openSettings("Communication", { ...SERVICE, pathways: [{ id: 1, name: "Murmurs", urgent: true, triageHubs }] });
  await userEvent.click(page.getByText("Murmurs"));
  await userEvent.click(document.querySelector(".ant-tree-switcher_close") as Element);
  await userEvent.click(page.getByText("Children"));
  const urgent = page.getByRole("switch", { name: /through this hub as urgent$/ });
  // The hub has no value of its own, so the switch starts off although the pathway is urgent. Once
  // on, it locks.
  await expect.element(urgent).not.toBeChecked();
  await urgent.click();
  await expect.element(urgent).toBeChecked();
  await expect.element(urgent).toBeDisabled();
});
