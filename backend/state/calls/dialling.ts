import type { CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { Case } from "../cases/Case";
import type { State } from "../State";

type Dialling = Pick<CaseRecord, "pin" | "inboundPhoneNumber" | "twilioToken">;

/** What the holder of a case reaches its referrer with: by browser, or by any telephone with the PIN. */
export function describeDialling(state: State, consultation: Case): Dialling {
  const { telephone } = state;
  const { id, isToBeDialled } = consultation;
  return {
    twilioToken: telephone.issueToken(id),
    inboundPhoneNumber: telephone.dialInNumber,
    ...(isToBeDialled && { pin: telephone.holdersPin(consultation) }),
  };
}
