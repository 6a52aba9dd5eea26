/*
 * Turns the failure of opening a case's report into what the user is told, choosing by status.
 */
import type { AlertOptions } from "../records/dialogs";
import type { Id } from "../records/UserRecord";
import { failureOf } from "../utils/http";
import { html } from "../utils/markup";
import { notCompleted } from "./attempt";

/** Why a case's report did not open. */
export function notOpened(id: Id, error: unknown): AlertOptions | string | undefined {
  const { status } = failureOf(error);
  // Must come first: status 0 is not 404 either, so it would otherwise be told as a missing
  // permission.
  if (status === 0) return notCompleted(error);
  const reason = status === 404 ? `Unable to find case ${id}.` : "You do not have the permission to open this report.";
  return { title: "Open report", message: html`<div class="text-center">${reason}</div>` };
}
