import type { CaseRecord } from "../records/CaseRecord";
import type { AlertOptions } from "../records/dialogs";
import type { Id } from "../records/UserRecord";
import { failureOf, http } from "../utils/http";
import { html } from "../utils/markup";
import { type Persistent, persist } from "../utils/persistent";
import { attempt, notCompleted } from "./attempt";
import { claimReport } from "./placeOnScreen";
import type { Waiter } from "./whileBusy";

/** A case that is to be read over whatever else is shown; nothing once another one was asked for. */
export async function fetchReport(
  context: Waiter,
  id: Id,
  address: string,
): Promise<Persistent<CaseRecord> | undefined> {
  const isLatest = claimReport();
  const answer = await attempt(
    context,
    () => http.get<{ call: CaseRecord }>(address),
    (error) => (isLatest() ? notOpened(id, error) : undefined),
  );
  return answer && isLatest() ? persist(answer.call) : undefined;
}

function notOpened(id: Id, error: unknown): AlertOptions | string | undefined {
  const { status } = failureOf(error);
  if (status === 0) return notCompleted(error);
  const reason = status === 404 ? `Unable to find case ${id}.` : "You do not have the permission to open this report.";
  return { title: "Open report", message: html`<div class="text-center">${reason}</div>` };
}
