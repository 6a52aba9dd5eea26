import type { CorrespondenceRecord, CorrespondenceType } from "../../records/CorrespondenceRecord";
import type { ListPage } from "../../records/ListPage";
import type { PdsPatient } from "../../records/PdsPatient";
import { type HandlerContext, SimpleAction } from "../../utils/buildActions";
import { claimMainView } from "../placeOnScreen";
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

  ShowCorrespondence({ dispatch, dispatchMe }: HandlerContext): void {
    claimMainView();
    dispatchMe();
    dispatch(UIActions.Actions.HideMenu());
  },

  FetchedCorrespondence: SimpleAction<ListPage<CorrespondenceRecord>>(),
};
