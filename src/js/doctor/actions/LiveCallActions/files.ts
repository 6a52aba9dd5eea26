import type { PreviousConsultations } from "../../../common/records/CaseRecord";
import type { PatientFolderRecord } from "../../../common/records/PatientFolderRecord";
import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

/** Where in the slice the list lies that shows an earlier case. */
type PreviousCasesPath =
  | readonly ["call", "previousConsultations", "cases"]
  | readonly ["newCall", "previousConsultations", "cases"]
  | readonly ["newCall", "pendingCall", "previousConsultations", "cases"];

export type PreviousCase = { id: Id; path?: PreviousCasesPath };

/** The patient's folder and the earlier cases that go with the case. */
export const fileHandlers = {
  PrepareFiles: SimpleAction<PatientFolderRecord>(),
  FetchedPrepareFiles: SimpleAction<PatientFolderRecord>(),
  SetUploadedFiles: SimpleAction<PatientFolderRecord>(),
  GetShareFolder: SimpleAction<PatientFolderRecord>(),

  UploadedFile: SimpleAction<PatientFolderRecord>(),
  SharedFile: SimpleAction<PatientFolderRecord>(),
  DeletedFile: SimpleAction<PatientFolderRecord>(),
  SelectedFile: SimpleAction<PatientFolderRecord>(),
  DeselectedFile: SimpleAction<PatientFolderRecord>(),
  IssueAccessCode: SimpleAction<Id>(),

  ShownFolders: SimpleAction<PatientFolderRecord[]>(),
  HiddenFolders: SimpleAction(),
  SelectedFolder: SimpleAction<PatientFolderRecord>(),

  ShowUploadShareFiles: SimpleAction<{ id: Id; nhsNumber: string }>(),
  CloseUploadShareFiles: SimpleAction(),

  PreparePreviousConsultations: SimpleAction<PreviousConsultations>(),
  FetchedPreviousConsultations: SimpleAction<PreviousConsultations>(),
  GetPreviousConsultations: SimpleAction<PreviousConsultations>(),
  SharedPreviousConsultation: SimpleAction<PreviousCase>(),
  UnsharedPreviousConsultation: SimpleAction<PreviousCase>(),
};
