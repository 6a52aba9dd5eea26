/*
 * Walks one deletion request through the screen in a browser, from an empty list to a filed
 * request and then to a cancelled one. The faked server keeps its requests in one array that the
 * handlers change, so each step shows up when the list is read again.
 */
import { expect, test } from "vitest";
import { page } from "vitest/browser";
import type { StoreProps } from "../../common/immutable-store";
import type { CaseDeletionRequest, NewDeletionRequest } from "../../common/records/cases/CaseDeletionRequest";
import { ADDRESS } from "../actions/fixture";
import type { PracticePageState } from "../store";
import { openPart } from "./fixture";
import { Overlays } from "./Overlays";
import { PracticeManagerDeleteRequest } from "./PracticeManagerDeleteRequest";

/**
 * Overlays stands beside the container because the dialogs the test fills in and confirms are
 * drawn there.
 */
const Screen = (props: StoreProps<PracticePageState>) => (
  <>
    <PracticeManagerDeleteRequest {...props} />
    <Overlays {...props} />
  </>
);

/**
 * The last match is taken because a dialog's button can share its name with one on the page.
 */
const press = (name: string) => page.getByRole("button", { name, exact: true }).last().click();
const field = (name: string) => page.getByRole("textbox", { name });

test("a deletion is asked for with all that names the case, and taken back while nobody has decided", async () => {
  const items: CaseDeletionRequest[] = [];
  // Joins the reason and the date of birth so that a single cell proves both arrived.
  const file = ({ caseId, patientDob, reasonForDeletion: reason }: NewDeletionRequest) => {
    const user = { fullname: "Nadia Rahman", email: "manager@nhs.test" };
    items.push({ id: 5, user, dateCreated: 0, caseId, reason: `${reason}, ${patientDob}`, status: "Requesting" });
    return { success: true };
  };
  await openPart(Screen, {
    [`post ${ADDRESS}/delete/request`]: () => ({ items, count: items.length }),
    "post /api/admin/practices/practiceDeleteRequest/6": file,
    [`post ${ADDRESS}/cancelRequest/5`]: () => {
      Object.assign(items[0] ?? {}, { status: "Cancel" });
      return { success: true };
    },
  });
  await expect.element(page.getByText("No request")).toBeVisible();

  await press("Request delete case");
  await field("Case ID").fill("12");
  await field("Patient name").fill("Ann Bell");
  await field("Patient date of birth").fill("01021980");
  await press("Submit");
  // The reason is still empty, so the first Submit must leave the form open.
  await expect.element(page.getByRole("dialog")).toBeVisible();
  await field("Reason for deletion").fill("Sent twice");
  await press("Submit");
  // The digits typed as 01021980 reach the server as 01/02/1980.
  await expect.element(page.getByRole("cell", { name: "Sent twice, 01/02/1980" })).toBeVisible();

  await press("Cancel");
  await press("OK");
  await expect.element(page.getByRole("cell", { name: "Pending" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("cell", { name: "Cancel" })).toBeVisible();
});
