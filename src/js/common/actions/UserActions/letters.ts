import type { CorrespondenceRecord, CorrespondenceType } from "../../records/CorrespondenceRecord";
import type { ListPage } from "../../records/ListPage";
import type { PdsPatient } from "../../records/PdsPatient";
import { SimpleAction } from "../../utils/buildActions";

/** The letter or text message being written. */
export type Letter = {
  correspondenceType: CorrespondenceType;
  text: string;
  nhsNumber?: string;
  patient: PdsPatient;
};

/** Letters and text messages about a patient, outside any case. */
export const letterHandlers = {
  ComposeLetter: SimpleAction<Letter>(),
  CancelComposeLetter: SimpleAction(),

  ShowCorrespondence: SimpleAction(),
  FetchedCorrespondence: SimpleAction<ListPage<CorrespondenceRecord>>(),
};
