import type { PatientFlowStatus } from "../../common/records/cases/PatientFlow";
import { anyTime, last7Days, type Period } from "../../common/utils/times/periods";

/**
 * When the listed patients were referred, as long as nobody has chosen days: whoever asks for those who are still
 * expected must not miss the ones who should have come long ago.
 */
export const referralPeriod = (statuses: readonly PatientFlowStatus[]): Period =>
  statuses.every((status) => status === "Expected") ? anyTime : last7Days;
