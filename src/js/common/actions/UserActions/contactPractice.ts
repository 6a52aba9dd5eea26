/*
 * Asks which patient it is about, then shows that patient's practice in a confirmation, or offers
 * a search by name where none is registered. Without a patient from the prompt, nothing more is
 * shown.
 */
import type { ConfirmationOptions, PromptedPatient } from "../../records/dialogs";
import { shownAddress } from "../../utils/cases/shownAddress";
import type { HandlerContext } from "../../utils/store/buildActions";
import { promptedPatient } from "../promptedPatient";
import { UIActions } from "../UIActions";

const TITLE = "Contact a practice directly";

/**
 * Both outcomes only inform, so they share a single button and have no Cancel.
 */
const DONE = { okLabel: "Done", okStyle: "danger", hideCancel: true } satisfies ConfirmationOptions;

/** Telephoning the practice of a patient. */
export const contactPracticeHandlers = {
  async ContactPracticeCall({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { HideConfirmation, ShowConfirmation } = UIActions.Actions;

    const searchByName = async (): Promise<void> => {
      // Loaded only at the click. The confirmation stays open until the module is there, and so
      // also when it cannot be loaded.
      const { SpecialistDashboardActions } = await import("../../../specialist/actions/SpecialistDashboardActions");
      dispatch(HideConfirmation(null));
      dispatch(SpecialistDashboardActions.Actions.SwitchShowPracticeSearchModal());
    };
    const showPractice = (patient: PromptedPatient): void => {
      if (patient.practice) {
        // The address comes after the spread, so the shown form replaces the patient's own: for a
        // restricted patient, "12 High Street" becomes "** **** ******".
        const patientTopInfo = { ...patient, address: shownAddress(patient) };
        dispatch(ShowConfirmation({ ...DONE, title: TITLE, patientTopInfo, showTip: true }));
        return;
      }
      const linkMessage = {
        msg: "This patient does not have a practice registered to them. You can search for a practice by name on the Vornalix database.",
        linkMsg: "search for a practice by name",
        onBtnClick: searchByName,
      };
      dispatch(ShowConfirmation({ ...DONE, title: "No practice found", linkMessage }));
    };

    dispatchMe();
    const patient = await promptedPatient({ dispatch }, { title: TITLE, forContactPractice: true, showTip: true });
    if (patient) showPractice(patient);
  },
};
