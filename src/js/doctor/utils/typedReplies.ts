import type { Id } from "../../common/records/people/UserRecord";

/** By case, of the reply forms that are open. They keep it to themselves: the page isn't drawn anew for every key. */
const typed = new Map<string, string>();

export function noteReply(caseId: Id, text: string): void {
  typed.set(String(caseId), text);
}

export function forgetReply(caseId: Id): void {
  typed.delete(String(caseId));
}

export function typedReplies(): Record<string, string> {
  return Object.fromEntries(typed);
}
