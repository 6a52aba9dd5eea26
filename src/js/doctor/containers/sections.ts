/*
 * Gives the work areas one set of openers, bound to the dispatch that is passed in. Each opener
 * only dispatches; lists start at offset 0, so opening an area again begins at its first rows.
 */
import { ImageActions } from "../../common/actions/ImageActions";
import { UserActions } from "../../common/actions/UserActions";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { FavouriteSpecialistActions } from "../actions/FavouriteSpecialistActions";
import { LiveCallActions } from "../actions/LiveCallActions";
import { MessageListActions } from "../actions/MessageListActions";
import { PatientListActions } from "../actions/PatientListActions";

const { ShowCorrespondence, ShowVirtualConsultations } = UserActions.Actions;
const { ShowImages, UpdateSearchFields } = ImageActions.Actions;

/** Of the server's variants of that list, the referrer's own. */
const MY_SPECIALISTS = 2;

/**
 * Derived from the function, so a new opener joins the type without a second edit.
 */
export type Sections = ReturnType<typeof sectionsOf>;

/** How the sidebar and the breadcrumbs open the referrer's work areas. */
export function sectionsOf(dispatch: Dispatch) {
  return {
    openHome(): void {
      dispatch(LiveCallActions.Actions.Open());
    },
    openPeriod(period: string): void {
      dispatch(MessageListActions.Actions.FetchMessages({ period, offset: 0, type: "AllTypes" }));
    },
    openPatients(): void {
      dispatch(PatientListActions.Actions.FetchPatients({ offset: 0 }));
    },
    // The keyword is cleared before the files are shown; the other way round, ShowImages would be
    // handled while an earlier search word still stood.
    openFiles(): void {
      dispatch(UpdateSearchFields({ keyword: null }));
      dispatch(ShowImages());
    },
    openSpecialists(): void {
      dispatch(FavouriteSpecialistActions.Actions.FetchSpecialists({ mode: MY_SPECIALISTS }));
    },
    openCorrespondence(): void {
      dispatch(ShowCorrespondence());
    },
    openVirtualConsultations(): void {
      dispatch(ShowVirtualConsultations());
    },
  };
}
