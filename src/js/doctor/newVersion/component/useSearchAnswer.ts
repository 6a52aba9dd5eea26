import type { PdsPatient } from "../../../common/records/patients/PdsPatient";
import { useAnswerPlace } from "../../../common/utils/server/useAnswerPlace";
import { claimWizard } from "../../actions/caseInWizard";

/** How a search stands to the wizard's case: it claims it, or has only joined it. */
export type ClaimCase = typeof claimWizard.join;

type SearchAnswer = {
  claimCase?: ClaimCase;
  onSelectPatient: (patient: { nhsNumber: string }) => void;
  /** Several patients fit. */
  onFoundPatients: (patients: PdsPatient[]) => void;
  onNobodyFound: () => void;
};

/** Called with each search: gives what its answer is handed to, which is nothing when the register could not be asked. */
export type AwaitPatients = () => (found: { patients?: PdsPatient[]; nhsNumber?: string } | null | undefined) => void;

/** What becomes of a search by name and date of birth, as long as its form is there and the case still the same. */
export function useSearchAnswer({
  claimCase = claimWizard,
  onSelectPatient,
  onFoundPatients,
  onNobodyFound,
}: SearchAnswer): AwaitPatients {
  const claimAnswer = useAnswerPlace();
  return () => {
    const isLatest = claimAnswer();
    const isSameCase = claimCase();
    return (found) => {
      if (found === undefined || !isLatest() || !isSameCase()) return;
      const patients = found?.patients ?? [];
      const nhsNumber = found?.nhsNumber || (patients.length === 1 && patients[0]?.nhsNumber);
      if (nhsNumber) onSelectPatient({ nhsNumber });
      else if (patients.length > 1) onFoundPatients(patients);
      else onNobodyFound();
    };
  };
}
