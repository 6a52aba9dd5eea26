/*
 * Follows one deletion through all its dialogs, from entering the number to the closing message.
 * Each refusal on the way has to leave the dialogs open and the callback uncalled.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import { VornalixAdminActions } from "../actions/VornalixAdminActions";
import { openPart } from "./fixture";
import { Overlays } from "./Overlays";

const { DeleteCaseCallback, OpenDeletePopup } = VornalixAdminActions.Actions;

const CASE: CaseRecord = {
  id: 12,
  type: "TEXT",
  status: "CREATED",
  deleteRequester: "ann@nhs.net",
  deleteReason: "Sent twice",
};

const dialogs = () => page.getByRole("dialog");
/**
 * Dialogs lie above one another and share button names, so the last match is the one wanted.
 */
const button = (name: string) => page.getByRole("button", { name }).last();

async function isTold(text: string): Promise<void> {
  await expect.element(dialogs().last()).toHaveTextContent(text);
  await button("OK").click();
}

test("a case is deleted by its number once it was read and a reason is given; only then its dialogs close", async () => {
  const deletion = "post /api/admin/deleteCase";
  // Kept in a variable because the answer to the deletion is exchanged halfway, from failure to
  // success.
  const answers: Record<string, unknown> = {
    "get /consultation/searchCase/12": { call: CASE },
    [deletion]: { success: false },
  };
  const { dispatch, requests } = await openPart(Overlays, answers);
  const callback = vi.fn();
  dispatch(DeleteCaseCallback({ callback, fromAdmin: true }));
  dispatch(OpenDeletePopup(true));
  await expect.element(button("Delete case")).toHaveFocus();
  await userEvent.keyboard("{Enter}");
  await isTold("Please enter caseId.");
  // The spaces must be trimmed, as the answer is stored under 12.
  await page.getByPlaceholder("Case ID").fill(" 12 ");
  await button("Delete case").click();

  await button("Delete case").click();
  const reason = page.getByRole("textbox", { name: "Reason for deletion" });
  // The reason given with the request is filled in beforehand and can be changed.
  await expect.element(reason).toHaveValue("Sent twice");
  await reason.fill(" ");
  await button("OK").click();
  await isTold("Please enter reason for deletion.");
  await reason.fill("Wrong patient");
  await button("OK").click();
  await isTold("Case delete failed.");
  // A failed deletion keeps the reason typed, so that it can be sent again.
  await expect.element(reason).toHaveValue("Wrong patient");
  expect(callback).not.toHaveBeenCalled();

  answers[deletion] = { success: true };
  await button("OK").click();
  await isTold("Case 12 has been deleted.");
  await expect.element(dialogs()).not.toBeInTheDocument();
  expect(callback).toHaveBeenCalledOnce();
  // The requester comes from the case that was read, the reason from the edited text, and
  // `fromAdmin` from the stored callback.
  expect(requests.at(-1)).toEqual([
    deletion,
    {
      caseId: 12,
      email: "sam@nhs.net",
      requestEmail: "ann@nhs.net",
      reasonForDeletion: "Wrong patient",
      fromAdmin: true,
    },
  ]);
});
