import type { CorrespondenceRecord, CorrespondenceType } from "../../records/CorrespondenceRecord";
import type { ListPage } from "../../records/ListPage";
import type { PdsPatient } from "../../records/PdsPatient";
import { type HandlerContext, SimpleAction } from "../../utils/buildActions";
import { claimMainView } from "../placeOnScreen";
import { showInSpecialistPage } from "../showInSpecialistPage";
import { UIActions } from "../UIActions";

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

  ShowCorrespondence(context: HandlerContext): void {
    claimMainView();
    context.dispatchMe();
    showInSpecialistPage(context, "correspondence");
    context.dispatch(UIActions.Actions.HideMenu());
  },

  FetchedCorrespondence: SimpleAction<ListPage<CorrespondenceRecord>>(),
};
