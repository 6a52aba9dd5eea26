/*
 * Tests the service screen in a browser against a faked server that remembers saved exclusions.
 * The tests cover how exclusions are counted, when a save must ask first, what survives a failed
 * request and what a reader without write access can do. Each test opens the screen through open()
 * and may then swap entries of the returned answers, which changes how the next request to that
 * address is met.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { failure } from "../../../common/actions/fixture";
import type { AvailableServices, ServiceExclusion } from "../../../common/records/practices/AvailableServices";
import { ADDRESS, GRANARY_ROAD } from "../../actions/fixture";
import { openPart } from "../fixture";
import { PracticeManagerService } from ".";

/**
 * Cora is marked as removed, so she must neither count in the list nor be among the users a save
 * is sent for.
 */
const [ANN, BEN, FORMER] = [7, 8, 9];
const doctors = [
  { id: ANN, fullname: "Ann Bell", introduction: "GP" },
  { id: BEN, fullname: "Ben Carr", introduction: "Registrar" },
  { id: FORMER, fullname: "Cora Dunn", removed: true },
];
const [DERMATOLOGY, CARDIOLOGY] = [1, 2];
const SAVED = `post ${ADDRESS}/services/exclusions`;

/**
 * The last match is taken because the dialog has a "Save changes" button of its own, as the page
 * does.
 */
const button = (name: string | RegExp) => page.getByRole("button", { name }).last();
const service = (name: string) => page.getByRole("checkbox", { name });

/** Before a server that keeps what is saved. */
async function open(exclusions: ServiceExclusion[], canWrite = true) {
  const services: AvailableServices = {
    departments: [
      { id: DERMATOLOGY, name: "Dermatology", hospitalName: "Northmoor" },
      { id: CARDIOLOGY, name: "Cardiology", hospitalName: "Northmoor" },
    ],
    exclusions,
  };
  const keep = (userIds: number[], withheld: number[]) => {
    // Replaces all exclusions by one row per user and service: users 7 and 8 with services 1 and 2
    // give four rows.
    services.exclusions = userIds.flatMap((userId) => withheld.map((departmentId) => ({ departmentId, userId })));
    return { success: true };
  };
  const answers: Record<string, unknown> = {
    [`get ${ADDRESS}`]: { ...GRANARY_ROAD, canWrite, doctors },
    // A function, so that each read returns the exclusions as they are at that time.
    [`get ${ADDRESS}/specialities`]: () => services,
    [`${SAVED}/${ANN}`]: (fields: { exclusions: number[] }) => keep([ANN], fields.exclusions),
    [`${SAVED}/allUser`]: (fields: { exclusions: number[]; userIds: number[] }) =>
      keep(fields.userIds, fields.exclusions),
  };
  const { sent } = await openPart(PracticeManagerService, answers);
  // Waits until the services are drawn, so that a test can click at once.
  await expect.element(service("Dermatology")).toBeVisible();
  return { answers, sent, keep };
}

// Ann has three rows but lacks one service: the row with a pathway and the row with a role take
// nothing away as a whole, and only the bare Cardiology row counts.
test("one exclusion for the whole service is enough, whatever others there are; finer ones leave it", async () => {
  await open([
    { departmentId: DERMATOLOGY, userId: ANN, pathwayId: 3 },
    { departmentId: CARDIOLOGY, userId: ANN, roleId: 4 },
    { departmentId: CARDIOLOGY, userId: ANN },
    { departmentId: DERMATOLOGY, userId: FORMER },
  ]);
  await expect.element(button(/Ann Bell/)).toHaveTextContent("All services except 1 service");
  await expect.element(button(/Ben Carr/)).toHaveTextContent("All default services");
  // All clinicians are shown at first. The row of the removed clinician must not untick
  // Dermatology for them.
  await expect.element(service("Dermatology")).toBeChecked();
  await expect.element(service("Cardiology")).not.toBeChecked();
  await userEvent.selectOptions(page.getByLabelText("Access"), "Show users with modified access");
  await expect.element(button(/Ben Carr/)).not.toBeInTheDocument();
});

test("services are taken from those who have them only after a question that names them", async () => {
  const { sent } = await open([{ departmentId: CARDIOLOGY, userId: ANN }]);
  // No box was touched. Saving for all would still spread Ann's missing Cardiology to Ben, who has
  // it now, and that is why the question comes.
  await button("Save changes").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("will lose them:Cardiology, Northmoor");
  await button("Cancel").click();
  expect(sent()).toEqual([]);

  // Nobody loses anything.
  await service("Cardiology").click();
  await button("Save changes").click();
  await expect.element(button(/Ann Bell/)).toHaveTextContent("All default services");
  // Ticking Cardiology leaves nothing to withhold, so no question is asked. The ids are those of
  // the two present clinicians.
  expect(sent()).toEqual([[`${SAVED}/allUser`, { exclusions: [], userIds: [ANN, BEN] }]]);
});

test("a refused save keeps the ticks, and what was saved is never shown as it was before", async () => {
  const { answers } = await open([]);
  await button(/Ann Bell/).click();
  await service("Dermatology").click();
  // The working handler is kept aside, to be called again once the refusal has been seen.
  const save = answers[`${SAVED}/${ANN}`] as (fields: unknown) => unknown;
  answers[`${SAVED}/${ANN}`] = failure(500);
  await button("Save changes").click();
  await button("OK").click();
  await expect.element(service("Dermatology")).not.toBeChecked();

  const services = answers[`get ${ADDRESS}/specialities`];
  // Lets the save succeed but makes each later read fail. The screen must then report the failed
  // load instead of drawing the list from before the save.
  answers[`${SAVED}/${ANN}`] = (fields: unknown) => {
    answers[`get ${ADDRESS}/specialities`] = failure(500);
    return save(fields);
  };
  await button("Save changes").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("The services could not be loaded.");
  answers[`get ${ADDRESS}/specialities`] = services;
  await button("Try again").click();
  await expect.element(button(/Ann Bell/)).toHaveTextContent("All services except 1 service");
});

test("what another manager closes meanwhile stays closed, and nothing is saved without knowing", async () => {
  const { answers, sent, keep } = await open([]);
  // The box is unticked for all clinicians. The save reads the list again first, and with that
  // read failing it must stop before sending anything and keep the edit.
  await service("Dermatology").click();
  const services = answers[`get ${ADDRESS}/specialities`];
  answers[`get ${ADDRESS}/specialities`] = failure(500);
  await button("Save changes").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("Unable to complete your request");
  await button("OK").click();
  await expect.element(service("Dermatology")).not.toBeChecked();

  answers[`get ${ADDRESS}/specialities`] = services;
  await button("Save changes").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("will lose them:Dermatology, Northmoor");
  // Stands for another manager's save while the question is open. The user is about to agree to
  // Dermatology alone, but Ann's missing Cardiology would now be taken from Ben too, so a second
  // question has to name both.
  keep([ANN], [CARDIOLOGY]);
  await button("Save changes").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("Dermatology, NorthmoorCardiology, Northmoor");
  // Reads do not appear in sent(): the list has been fetched several times by now, yet it is still
  // empty.
  expect(sent()).toEqual([]);
  await button("Save changes").click();
  await expect.element(button(/Ben Carr/)).toHaveTextContent("All services except 2 service");
  expect(sent()).toEqual([[`${SAVED}/allUser`, { exclusions: [DERMATOLOGY, CARDIOLOGY], userIds: [ANN, BEN] }]]);
});

test("ticks that were not saved are lost to another clinician only after a question", async () => {
  await open([]);
  await button(/Ann Bell/).click();
  await service("Dermatology").click();
  // Choosing somebody else would drop Ann's edit, so the question comes first. "Stay" keeps both
  // her and the unticked box.
  await button(/Ben Carr/).click();
  await button("Stay").click();
  await expect.element(service("Dermatology")).not.toBeChecked();
  await button(/Ben Carr/).click();
  await button("Leave").click();
  // Ben has no exclusions, so a ticked box shows that Ann's edit did not move over to him.
  await expect.element(service("Dermatology")).toBeChecked();
});

test("who may only look changes nothing", async () => {
  await open([], false);
  await expect.element(button("Save changes")).toBeDisabled();
  // Forced, because the click would otherwise wait for the disabled box to become enabled.
  await service("Dermatology").click({ force: true });
  await expect.element(service("Dermatology")).toBeChecked();
});
