import type { CaseRecord } from "../records/cases/CaseRecord";
import type { AlertOptions } from "../records/dialogs";
import type { Id } from "../records/people/UserRecord";
import { failureOf, http, isLost, type RequestFailure } from "../utils/server/http";
import { type Persistent, persist } from "../utils/store/persistent";
import { centred } from "../utils/texts/markup";
import { attempt, notCompleted } from "./attempt";
import { claimReport } from "./placeOnScreen";
import type { Waiter } from "./whileBusy";

/**
 * A case that is to be read over whatever else is shown; nothing once another one was asked for. `whyGone`: what the
 * caller knows about cases that are not there. `listed`: the case as its list shows it, where that will do if the server
 * lets its reader open no single cases.
 */
export async function fetchReport(
  context: Waiter,
  id: Id,
  address: string,
  whyGone = unfound(id),
  listed?: CaseRecord,
): Promise<Persistent<CaseRecord> | undefined> {
  const isLatest = claimReport();
  const orListed = (error: unknown): { call: CaseRecord } => {
    if (listed && failureOf(error).status === 403) return { call: listed };
    throw error;
  };
  const answer = await attempt(
    context,
    () => http.get<{ call: CaseRecord }>(address, undefined, { tellsRefusal: Boolean(listed) }).catch(orListed),
    (error) => (isLatest() ? notOpened(error, whyGone) : undefined),
  );
  return answer && isLatest() ? persist(answer.call) : undefined;
}

type Reason = (failure: RequestFailure) => string | undefined;

const unfound =
  (id: Id): Reason =>
  ({ status }) =>
    status === 404 ? `Unable to find case ${id}.` : undefined;

function notOpened(error: unknown, whyGone: Reason): AlertOptions | string | undefined {
  const known = whyGone(failureOf(error));
  if (!known && isLost(error)) return notCompleted(error);
  const reason = known ?? "You do not have the permission to open this report.";
  return { title: "Open report", message: centred(reason), numberMingling: false };
}
