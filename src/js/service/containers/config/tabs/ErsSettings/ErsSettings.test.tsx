/*
 * Opens the e-RS tab with a few links and checks what the page shows against what is edited and
 * sent. The first case plays a whole round of deleting, creating, saving and getting the settings
 * back. The others feed reference data in by dispatching the actions of a finished fetch, so each
 * list can arrive on its own. The last one looks at the style of a select during a search.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { ErsServiceLink } from "../../../../../common/records/services/ServiceRecord";
import { ADDRESS } from "../../../../actions/fixture";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { openSettings } from "../../fixture";

/**
 * The first link has no specialty and the second has one, which the specialty case relies on.
 */
const LINKS: ErsServiceLink[] = [
  { id: 1, serviceId: "100", serviceLabel: "Chest pain" },
  { id: 2, serviceId: "200", serviceLabel: "Murmurs", specialityCode: "C1", specialityLabel: "Cardiology" },
];
/**
 * How `sent` names the request that saves the settings.
 */
const SAVE = `postJson ${ADDRESS}/settings`;

const link = (name: string | RegExp) => page.getByRole("tab", { name });
const label = page.getByRole("textbox", { name: "Service Label" });

test("the page that is open stays with its link, whichever leave the list", async () => {
  const { sent, tell } = await openSettings("e-RS", { ersServiceLinks: LINKS });
  // Nothing was selected before, so this deletes the link that is open at the start, Chest pain.
  await page.getByRole("button", { name: "Delete" }).click();
  await page.getByRole("button", { name: "Yes" }).click();
  await expect.element(link(/Chest pain/)).not.toBeInTheDocument();
  // No other link opens in place of the deleted one.
  await expect.element(label).not.toBeInTheDocument();

  await page.getByRole("button", { name: "Create a new eRS service" }).click();
  await label.fill("Syncope");
  await page.getByRole("button", { name: "Save" }).click();
  // As it is sent before the server has given it an id; the untouched service id goes out as "-".
  const syncope = { serviceLabel: "Syncope", serviceId: "-" };
  // The deleted link is still sent, with `ifDelete` set, though its tab has left the page.
  await expect
    .poll(sent)
    .toEqual([
      [SAVE, expect.objectContaining({ ersServiceLinks: [{ ...LINKS[0], ifDelete: true }, LINKS[1], syncope] })],
    ]);
  // Two answers follow, first with Murmurs and then without it. The new link gets id 3 and moves
  // from second place to first, so neither a missing id nor a position can be what keeps its tab
  // open.
  for (const others of [[LINKS[1]], []]) {
    await tell({ ersServiceLinks: [...others, { ...syncope, id: 3 }] as ErsServiceLink[] });
    await expect.element(link(/Syncope/)).toHaveAttribute("aria-selected", "true");
    await expect.element(label).toHaveValue("Syncope");
  }
});

test("without reference data a specialty can be read; with it, it is chosen or taken back", async () => {
  const { dispatch, edited } = await openSettings("e-RS", { ersServiceLinks: LINKS });
  await link(/Murmurs/).click();
  const specialty = page.getByRole("combobox", { name: /^Specialty/ });
  // There is nothing to choose from yet, but the label stored with the link can still be shown.
  await expect.element(specialty).toBeDisabled();
  await expect.element(page.getByText("Cardiology", { exact: true }).last()).toBeVisible();

  const concept = [
    { code: "C1", display: "Adult cardiology" },
    { code: "C2", display: "Paediatric cardiology" },
  ];
  // "C1" has another name here than in the link, which shows where the displayed text comes from.
  dispatch(ServiceActions.Actions.FetchedErsReferenceData({ status: 200, concept }));
  const choose = async (text: string) => {
    await specialty.fill(text);
    await userEvent.keyboard("{Enter}");
    // Index 1 is Murmurs, the link opened above.
    const { specialityCode, specialityLabel } = edited().ersServiceLinks?.[1] ?? {};
    return [specialityCode, specialityLabel];
  };
  // The reference data's name now stands in place of the link's own "Cardiology".
  await expect.element(page.getByText("Adult cardiology")).toBeVisible();
  expect(await choose("paed")).toEqual(["C2", "Paediatric cardiology"]);
  // This text finds the entry that takes the choice back; code and label both become null, so no
  // label is left without its code.
  expect(await choose("please")).toEqual([null, null]);
  // Clinic types are a list of their own, which has not been fetched here.
  await expect.element(page.getByRole("combobox", { name: /^Clinic Type/ })).toBeDisabled();
});

test("the reference data can be asked for as long as one of its lists is missing", async () => {
  const { dispatch } = await openSettings("e-RS", {});
  const { FetchedErsClinicTypeData, FetchedErsReferenceData } = ServiceActions.Actions;
  const refresh = page.getByRole("button", { name: "Click here" });
  // An empty list counts as fetched, so the button is still there because of the clinic types
  // alone.
  dispatch(FetchedErsReferenceData({ status: 200, concept: [] }));
  await expect.element(refresh).toBeVisible();
  // Now both lists are there, though empty, and nothing is left to ask for.
  dispatch(FetchedErsClinicTypeData({ status: 200, concept: [] }));
  await expect.element(refresh).not.toBeInTheDocument();
});

test("what is typed to find a priority doesn't stand on the one that was chosen", async () => {
  await openSettings("e-RS", { ersServiceLinks: [{ id: 1, serviceId: "100", priority: "ROUTINE" }] });
  const chosen = page.getByText("Routine", { exact: true });
  await expect.element(chosen).toBeVisible();
  // Typed but not confirmed, so the chosen priority stays ROUTINE.
  await page.getByRole("combobox", { name: "Priority" }).fill("two");
  // The chosen text stays in the page and turns fully transparent, so a check for its presence
  // would not notice an overlap.
  await expect.element(chosen).toHaveStyle({ color: "rgba(0, 0, 0, 0)" });
});
