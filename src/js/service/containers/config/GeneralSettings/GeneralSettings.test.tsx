/*
 * Tries the General tab in a browser: icons, the roles and description of a pathway, and the
 * dialog for services to which cases are passed on. The tests decide which files are chosen and
 * when they arrive, and give server answers by address. Results are read from the edited
 * configuration, the requests sent or the screen.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { laterAnswer } from "../../../../common/actions/fixture";
import { chooseFiles } from "../../../../common/utils/files/chooseFiles";
import { ADDRESS } from "../../../actions/fixture";
import { openSettings } from "../fixture";

// With spy the module keeps its real code, and only the calls given an answer below are replaced.
vi.mock("../../../../common/utils/files/chooseFiles", { spy: true });

const CHEST = { id: 3, name: "Chest", hospitalName: "Moorside" };
const KIDNEYS = { id: 4, name: "Kidneys", hospitalName: "Moorside" };
const EYES = { id: 5, name: "Eyes", hospitalName: "Dale" };
const FEET = { id: 6, name: "Feet", hospitalName: "Closed" };

/**
 * Claims to be a PNG but holds plain text, so name and type look right and only decoding finds it
 * out.
 */
const WORDS = new File(["words"], "icon.png", { type: "image/png" });
const PICTURE = new File([`<svg xmlns="http://www.w3.org/2000/svg"/>`], "icon.svg", { type: "image/svg+xml" });

test("an icon is a picture, and only for the node for which it was chosen", async () => {
  const { edited } = await openSettings("General", { pathways: [{ id: 31, name: "Murmurs" }] });
  const upload = page.getByRole("button", { name: "Upload icon" });
  const late = laterAnswer<File[]>();
  // Three choices in order: a file that cannot be decoded, one that arrives late, and a good one.
  vi.mocked(chooseFiles)
    .mockResolvedValueOnce([WORDS])
    .mockReturnValueOnce(late.answer)
    .mockResolvedValueOnce([PICTURE]);

  // The first choice ends in a message that OK closes. The second is still pending when Murmurs is
  // selected, so its picture must reach neither node.
  await upload.click();
  await page.getByRole("button", { name: "OK" }).click();
  await upload.click();
  await page.getByText("Murmurs").click();
  // The address field is shown for the service, so its absence proves that the pathway is on
  // screen before the late file is handed over.
  await expect.element(page.getByText("Address")).not.toBeInTheDocument();
  late.give([PICTURE]);
  await upload.click();
  await page.getByRole("button", { name: "Remove icon" }).click();
  await expect.element(upload).toBeVisible();
  // The service got no picture at all, hence undefined. The pathway got the third one and lost it
  // again, hence null.
  expect([edited().picture, edited().pathways?.[0]?.picture]).toEqual([undefined, null]);
});

test("a pathway takes its roles from the service's; what was written is discarded with them", async () => {
  const roles = [
    { id: 1, name: "Nurse" },
    { id: 2, name: "Registrar" },
  ];
  // Murmurs starts with Nurse alone. Ticking Registrar and then unticking Nurse leaves just the
  // second of the service's roles.
  const murmurs = { id: 1, name: "Murmurs", description: "<p>Heart sounds</p>", roles: [{ id: 1, name: "Nurse" }] };
  const { edited } = await openSettings("General", { roles, pathways: [murmurs] });
  await page.getByText("Murmurs").click();
  await page.getByRole("checkbox", { name: "Registrar" }).click();
  await page.getByRole("checkbox", { name: "Nurse" }).click();
  const description = page.getByRole("textbox", { name: "Description" });
  await userEvent.clear(description);
  expect(edited().pathways?.[0]).toMatchObject({ roles: [roles[1]], description: null });
  // Discard goes back to what was loaded, so the description returns although null had taken its
  // place.
  await page.getByRole("button", { name: "Discard" }).click();
  await expect.element(description).toHaveTextContent("Heart sounds");
  await expect.element(page.getByRole("checkbox", { name: "Nurse" })).toBeChecked();
});

test("cases are passed on to services of other organisations, also to one that no group lists", async () => {
  const ccgs = [
    { hospitalDepartments: [CHEST, EYES, { id: 31, name: "Cardiology", hospitalName: "Northmoor" }] },
    { hospitalDepartments: [CHEST, KIDNEYS] },
  ];
  const { sent } = await openSettings(
    "General",
    { intermediateServices: [FEET, CHEST] },
    { [`get ${ADDRESS}/ccgs`]: { ccgs }, [`post ${ADDRESS}/updateIntermediateService`]: { success: true } },
  );
  await page.getByRole("button", { name: "Closed - Feet" }).click();
  const dialog = page.getByRole("dialog", { name: "Service" });
  const hospital = (row: number) => dialog.getByRole("combobox", { name: "Select Organisation" }).nth(row);
  const service = (row: number) => dialog.getByRole("combobox", { name: "Select Service" }).nth(row);
  const save = dialog.getByRole("button", { name: "Save" });
  // Moorside is expected once although Chest stands in both groups, and Northmoor not at all.
  // Closed comes last: no group lists it, so it is known only from the saved service Feet.
  await expect.element(hospital(0)).toHaveTextContent("-- Select Organisation --MoorsideDaleClosed");
  await dialog.getByRole("button", { name: "Add a service" }).first().click();
  await hospital(2).selectOptions("Moorside");
  // Chest is already taken by the second row, so Moorside has only Kidneys left to offer in the
  // third.
  await expect.element(service(2)).toHaveTextContent("-- Select Service --Kidneys");
  // The third row has an organisation but no service yet, so this save ends in a message and the
  // dialog stays open.
  await save.click();
  await page.getByRole("button", { name: "OK" }).click();
  await service(2).selectOptions("Kidneys");
  // Rows count from 0, so this removes Chest. Feet and Kidneys remain, which gives the ids 6 and 4
  // in that order.
  await dialog.getByRole("button", { name: "Remove" }).nth(1).click();
  await save.click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent()).toEqual([[`post ${ADDRESS}/updateIntermediateService`, { serviceIds: [6, 4] }]]);
});

test("a service stays chosen whose hospital was renamed while the page was open", async () => {
  const ccgs = [{ hospitalDepartments: [CHEST, EYES] }];
  // The id stays 5 while the hospital's name differs: the saved service says Vale, the list from
  // the server Dale. The saved name must replace the other in the choices, or the select would
  // have no entry for its value.
  const renamed = { ...EYES, hospitalName: "Vale" };
  await openSettings("General", { intermediateServices: [renamed] }, { [`get ${ADDRESS}/ccgs`]: { ccgs } });
  await page.getByRole("button", { name: "Vale - Eyes" }).click();
  await expect.element(page.getByRole("combobox", { name: "Select Organisation" })).toHaveTextContent(/MoorsideVale$/);
  await expect.element(page.getByRole("combobox", { name: "Select Organisation" })).toHaveValue("Vale");
  await expect.element(page.getByRole("combobox", { name: "Select Service" })).toHaveValue(String(EYES.id));
});
