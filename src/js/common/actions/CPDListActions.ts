import type { CaseRecord } from "../records/CaseRecord";
import { buildActions, SimpleAction } from "../utils/buildActions";
import type { Persistent } from "../utils/persistent";

type CPDPage = { cpds: CaseRecord[]; state: string; offset: number; count: number; keyword: string };

/** The user's records of continuing professional development: past cases with the user's reflections. */
export const CPDListActions = buildActions({
  FetchedCPDs: SimpleAction<CPDPage>(),
  ShowCPDReview: SimpleAction<Persistent<CaseRecord>>(),
  HideCPDReview: SimpleAction(),
  ShowCPDReport: SimpleAction<Persistent<CaseRecord>>(),
  HideCPDReport: SimpleAction(),
  FieldValueChanged: SimpleAction<{ index: number; valueField: string; value: unknown }>(),
  QuestionValueChanged: SimpleAction<{ index: number; value: string }>(),
});
