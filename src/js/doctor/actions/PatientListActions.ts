import { buildActions, SimpleAction } from "../../common/utils/buildActions";
import type { Fields } from "../../common/utils/persistent";

type PatientPage = { patients: Fields[]; offset: number; count: number; order: boolean; sort: string };

/** The referrer's patients. */
export const PatientListActions = buildActions({
  FetchedPatients: SimpleAction<PatientPage>(),
});
