/*
 * Gives the e-RS part of a case's record, or an empty object if there is no referral or the viewer
 * is not to know of it yet.
 */
import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { Person } from "../people/people";
import type { State } from "../State";
import type { Case } from "./Case";
import { answersFor, readsBeforeRelease } from "./caseAccess";

type Referral = Pick<CaseRecord, "ersStatus" | "ersReferralUbrn" | "ersServiceLink">;

/** The referrer doesn't hear of a referral before there is one. */
export function describeErsReferral(state: State, viewer: Person, shown: Case): Referral {
  const { ersReferral, awaitsRelease } = shown.exchange;
  // Until release, only those who answer for the service or may read early are told. Number and
  // link can still be undefined then: submitToErs sets them on success.
  const isTold = !awaitsRelease || answersFor(state, viewer, shown.choice) || readsBeforeRelease(state, viewer, shown);
  if (!ersReferral || !isTold) return {};
  const { status, ubrn, link } = ersReferral;
  return { ersStatus: status, ersReferralUbrn: ubrn, ersServiceLink: link };
}
