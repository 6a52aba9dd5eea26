/*
 * Declares the actions for video consultations with patients and for what patients are asked to
 * send. Only opening the list of virtual consultations has steps of its own; the others are simple
 * actions that fix the type of what they carry.
 */
import type { ListPage } from "../../records/ListPage";
import type { PatientFolderRecord } from "../../records/PatientFolderRecord";
import type { PatientInteraction, VirtualConsultation } from "../../records/PatientInteraction";
import type { Id } from "../../records/UserRecord";
import { type HandlerContext, SimpleAction } from "../../utils/buildActions";
import { claimMainView } from "../placeOnScreen";
import { showInSpecialistPage } from "../showInSpecialistPage";
import { UIActions } from "../UIActions";

/**
 * Selecting and deselecting carry the same shape, and folder may be null in either.
 */
export type FileView = { folder: PatientFolderRecord | null; showLightbox: boolean };

/** Video consultations with patients, and what patients are asked to send. */
export const patientLinkHandlers = {
  // The main view is claimed first, so that whatever still waits to appear there can tell that its
  // place is taken. The menu is hidden last, once the specialist's page has been told which view
  // to show.
  ShowVirtualConsultations(context: HandlerContext): void {
    claimMainView();
    context.dispatchMe();
    showInSpecialistPage(context, "virtualConsultation");
    context.dispatch(UIActions.Actions.HideMenu());
  },

  FetchedVirtualConsultations: SimpleAction<ListPage<VirtualConsultation>>(),

  ArrangePatientVideoCall: SimpleAction<PatientInteraction>(),
  FetchPatientVideoCall: SimpleAction<{ patientRecordId: Id; id: Id }>(),
  FetchedPatientVideoCall: SimpleAction<PatientInteraction>(),
  RefetchPatientVideoCall: SimpleAction(),
  UpdatePatientVideoCallNotes: SimpleAction<{ videoConsultation: PatientInteraction; notes: string }>(),
  CancelPatientVideoCall: SimpleAction(),

  VCSelectedFile: SimpleAction<FileView>(),
  VCDeselectedFile: SimpleAction<FileView>(),
  VCSelectedVCFile: SimpleAction<FileView>(),
  VCDeselectedVCFile: SimpleAction<FileView>(),

  ArrangePatientImageRequest: SimpleAction<PatientInteraction>(),
  CancelPatientImageRequest: SimpleAction(),
  ResendPatientToAnswerQuestion: SimpleAction<{ id: Id }>(),
  NewFileNotification: SimpleAction(),

  ShowQuestionnaire: SimpleAction<Record<string, unknown>>(),
  HideQuestionnaire: SimpleAction(),
};
