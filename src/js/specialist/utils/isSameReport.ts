import { is } from "immutable";
import type { Persistent } from "../../common/utils/store/persistent";
import type { OpenCase } from "../reducers/livecall/LiveCallState";

type Case = Persistent<OpenCase> | null | undefined;

/** Whether the specialist's report says the same in both; the answers to the request's questions belong to it. */
export function isSameReport(one: Case, other: Case): boolean {
  return (["draftSummary", "reassignment", "request"] as const).every((part) => is(one?.get(part), other?.get(part)));
}
