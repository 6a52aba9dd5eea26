/*
 * Runs the whole settings page in a browser against pretended server answers. The tests follow
 * what crosses several components: saving and loading again, leaving a row that is half typed,
 * tooltips within tooltips, and the tree under the keyboard. Where an answer has to change during
 * a test, a variable plays the server's stored state, and the handlers read and replace it.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure, laterAnswer } from "../../../common/actions/fixture";
import type { ServiceRecord } from "../../../common/records/services/ServiceRecord";
import { ADDRESS, CARDIOLOGY } from "../../actions/fixture";
import { openSettings } from "./fixture";

test("until what was saved has come back nobody types on, and then where they were", async () => {
  const { answer, give } = laterAnswer();
  // Stands for what the server has stored: posting the settings replaces it, and the next load
  // returns it.
  let department: ServiceRecord = { ...CARDIOLOGY, canManageConfiguration: true };
  // Each load first takes an error from here, if there is one, and answers with the department
  // once the list is empty.
  const failures: Error[] = [];
  const { sent, edited } = await openSettings(
    "General",
    {},
    {
      [`get ${ADDRESS}`]: () => failures.shift() ?? { department },
      [`postJson ${ADDRESS}/settings`](settings: ServiceRecord) {
        department = settings;
        return answer;
      },
    },
  );
  const phone = page.getByLabelText("Contact number");
  await phone.fill("0163296050");
  await userEvent.keyboard("{Enter}");
  // The save has to be on its way before the next key, so that the 8 is typed while its answer is
  // still awaited.
  await expect.poll(sent, { timeout: 5000 }).toHaveLength(1);
  await userEvent.keyboard("8");
  // This must be queued before the answer is given, because the answer sets off the load that is
  // meant to fail.
  failures.push(failure(500));
  give({ success: true });

  await page.getByRole("button", { name: "OK" }).click();
  // The failed load leaves the page outdated, so this key must not reach the field either.
  await userEvent.keyboard("9");
  await page.getByText("Try again").click();
  await expect.element(phone).toHaveFocus();
  await userEvent.keyboard("{End}1");
  // Only the final 1 has been added. An 8 or a 9 in the number would mean that the page took keys
  // during the save or after the failed load.
  expect(edited().phoneNumber).toBe("01632960501");
});

test("what was typed to be added is asked about before another tab or node takes its place", async () => {
  await openSettings("Outcomes", { pathways: [{ id: 1, name: "Murmurs" }] });
  const name = page.getByRole("textbox", { name: "Name of new outcome" });
  await name.fill("Seen");
  await page.getByRole("tab", { name: "General" }).click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("The new outcome has not been added.");
  // Staying must keep both the tab and the typed name. The second attempt goes through the tree
  // instead of the tabs and has to ask the same question.
  await page.getByRole("button", { name: "Stay" }).click();
  await expect.element(name).toHaveValue("Seen");
  await page.getByText("Murmurs").click();
  await page.getByRole("button", { name: "Leave" }).click();
  await expect.element(page.getByRole("combobox", { name: "Search for outcome to add" })).toBeVisible();
});

test("where a setting comes from is told over its whole row, and an icon in there tells only its own", async () => {
  await openSettings("Outcomes", { pathways: [{ id: 1, name: "Murmurs" }] });
  await page.getByText("Murmurs").click();
  const tip = page.getByRole("tooltip");
  await page.getByText(/^Prompt specialist/).hover();
  await expect.element(tip).toHaveTextContent("Inherited settings");
  // The icon lies within the row whose tip is showing, so its own text has to take the place of
  // the row's.
  await page.getByRole("button", { name: /^About/ }).hover();
  await expect.element(tip).toHaveTextContent("only when the report form does not require any further input");
});

test("the keyboard finds a triage hub, and its pathway", async () => {
  await openSettings("General", { pathways: [{ id: 1, name: "Murmurs", triageHubs: [{ id: 2, name: "Adults" }] }] });
  const shown = (name: string) => page.getByRole("heading", { name, exact: true });
  (page.getByRole("tree").element() as HTMLElement).focus();
  await userEvent.keyboard("{ArrowDown}{Enter}");
  await expect.element(shown("Murmurs")).toBeVisible();
  // The first arrow opens the pathway, the second steps onto its hub, and Enter selects it.
  await userEvent.keyboard("{ArrowRight}{ArrowRight}{Enter}");
  await expect.element(shown("Adults")).toBeVisible();
});

test("a long tree scrolls by itself, and follows the arrow keys", async () => {
  // Enough rows that the last one starts out of sight.
  const pathways = Array.from({ length: 60 }, (_, id) => ({ id, name: `Pathway ${id}` }));
  await openSettings("General", { pathways });
  const tree = page.getByRole("tree");
  const last = page.getByText("Pathway 59");
  await expect.element(last).not.toBeInViewport();
  (tree.element() as HTMLElement).focus();
  // Going up from the top wraps round to the last row, which the list then has to scroll to.
  await userEvent.keyboard("{ArrowUp}");
  await expect.element(last).toBeInViewport();
  const framed = last.element().closest(".ant-tree-node-content-wrapper") as HTMLElement;
  const { outlineWidth, outlineOffset } = getComputedStyle(framed);
  // The free pixels between the row's right edge and that of the scrolling list. An outline is
  // drawn outside its element and the list would cut it off, so there must be room for its width
  // plus its offset: 2 and 1, say, need 3. If the list is not found, the result is negative and
  // the test fails.
  const room = (framed.closest(".ant-tree-list-holder")?.clientWidth ?? 0) - framed.offsetLeft - framed.offsetWidth;
  expect(room, "for the frame around it").toBeGreaterThanOrEqual(
    parseInt(outlineWidth, 10) + parseInt(outlineOffset, 10),
  );
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("heading", { name: "Pathway 59" })).toBeInViewport();
});

test("a new triage hub stands in the tree with its pathway open, and the keyboard goes on there until it is deleted", async () => {
  const murmurs = { id: 1, name: "Murmurs" };
  // The ids run from 4 to 33, clear of 1 for Murmurs, 2 for the new hub and 3 for the pathway that
  // turns up later.
  const others = Array.from({ length: 30 }, (_, place) => ({ id: 4 + place, name: `Pathway ${place}` }));
  let pathways: ServiceRecord["pathways"] = [...others, murmurs];
  const { sent } = await openSettings(
    "General",
    {},
    {
      [`get ${ADDRESS}`]: () => ({ department: { ...CARDIOLOGY, canManageConfiguration: true, pathways } }),
      [`post ${ADDRESS}/pathways/1/triagehubs`]({ name }: { name: string }) {
        // Another pathway appears along with the hub, in front of Murmurs, which moves from index
        // 30 to 31. A page that went by the old position would open and select the wrong node.
        pathways = [...others, { id: 3, name: "Palpitations" }, { ...murmurs, triageHubs: [{ id: 2, name }] }];
        return { id: 2 };
      },
      [`delete ${ADDRESS}/pathways/1/triagehubs/2`]() {
        // The other pathways vanish with the hub, so Murmurs moves again, to index 0, and must
        // still be the one that gets the focus.
        pathways = [murmurs];
        return { success: true };
      },
    },
  );
  await page.getByText("Murmurs").click();
  await page.getByRole("button", { name: "New Triage Hub" }).click();
  await page.getByRole("dialog").getByRole("textbox").fill("Adults");
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByRole("treeitem", { name: "Adults", selected: true })).toBeInViewport();
  expect(sent()).toHaveLength(1);
  await expect.element(page.getByRole("heading", { name: "Adults" })).toHaveFocus();
  // One step on from the focused heading has to be the button that deletes the hub; Enter presses
  // it and brings up the question.
  await userEvent.keyboard("{Tab}{Enter}");
  await page.getByRole("button", { name: "Yes" }).click();
  await expect.element(page.getByRole("heading", { name: "Murmurs" })).toHaveFocus();
});
