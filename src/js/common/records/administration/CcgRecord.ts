import type { TransportOptionRecord } from "../patients/TransportOption";
import type { Id } from "../people/UserRecord";

/** What a commissioning group decides for the practices that it pays for. */
export type CcgConfiguration = {
  /** In the order in which referrers see them. */
  transportOptions: TransportOptionRecord[];
  /** Referrers may send cases to hospitals outside the system, to those that are chosen. */
  enableOtherNhsProvider?: boolean;
  selectedExternalHospitalIds?: Id[];
};

/** A commissioning group as its managers see it. */
export type CcgRecord = CcgConfiguration & {
  id: Id;
  name: string;
  /** Its page is open to the person who asks. */
  canRead?: boolean;
  /** They may change what it decides. */
  canWrite?: boolean;
};
