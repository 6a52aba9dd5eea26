import { useState } from "react";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { plainOf } from "./plainOf";

/** What changes while the specialist writes the report. */
const WRITTEN = [
  "draftSummary",
  "draftEdition",
  "draftSpecialistFolder",
  "reassignment",
  "isIntermediateCase",
  "hasUnsavedEdits",
  "edits",
  "previewing",
  "closeFormChange",
] as const satisfies (keyof OpenCase)[];

/** The case as it came: what the referrer sent, and what has happened to it so far. */
export type Referral = Omit<OpenCase, (typeof WRITTEN)[number]>;

/** The same object as long as nothing in it changes, whatever is typed into the report. */
export function useReferral(open: Persistent<OpenCase>): Referral {
  const received = open.deleteAll(WRITTEN);
  const [kept, setKept] = useState(received);
  const referral = keepUnchanged(kept, received);
  if (referral !== kept) setKept(referral);
  return plainOf(referral) as Referral;
}
