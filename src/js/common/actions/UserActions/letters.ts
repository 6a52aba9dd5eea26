import type { CorrespondenceRecord, CorrespondenceType } from "../../records/CorrespondenceRecord";
import type { ListPage } from "../../records/ListPage";
import type { PdsPatient } from "../../records/PdsPatient";
import { type HandlerContext, SimpleAction } from "../../utils/buildActions";
import { claimMainView } from "../placeOnScreen";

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

  ShowCorrespondence({ dispatchMe }: HandlerContext): void {
    claimMainView();
    dispatchMe();
  },

  FetchedCorrespondence: SimpleAction<ListPage<CorrespondenceRecord>>(),
};
