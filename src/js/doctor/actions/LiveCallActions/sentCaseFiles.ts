import { quietly } from "../../../common/actions/attempt";
import type { PreviousConsultations } from "../../../common/records/cases/CaseRecord";
import type { PatientFolderRecord } from "../../../common/records/files/PatientFolderRecord";
import type { PatientRecord } from "../../../common/records/patients/PatientRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { DoctorState } from "../../store";
import { claimWizard } from "../caseInWizard";
import { saveBehind } from "../draftSaving";
import { LiveCallActions } from ".";

export type SentCase = { id: Id; nhsNumber?: string; patientRecord?: PatientRecord; patientFolderId?: Id };

/** Files and earlier cases for a case that was sent or booked already. */
export const sentCaseFileHandlers = {
  /** It stands in for the case being built, which is why whatever was held of another patient goes first. */
  async ShowUploadShareFiles({ dispatch, dispatchMe }: HandlerContext<SentCase>, sent: SentCase): Promise<void> {
    const { GetPreviousConsultations, GetShareFolder } = LiveCallActions.Actions;
    const { id, patientFolderId } = sent;
    saveBehind();
    claimWizard();
    dispatchMe(sent);
    if (patientFolderId) await dispatch(GetShareFolder(patientFolderId));
    await dispatch(GetPreviousConsultations(id));
  },

  CloseUploadShareFiles: SimpleAction(),

  async GetShareFolder(context: HandlerContext<PatientFolderRecord>, id: Id): Promise<void> {
    const isSameCase = sameCase(context);
    const answer = await quietly(context, () =>
      http.get<{ folder: PatientFolderRecord }>("/consultation/fetchPatientFolder", { id }),
    );
    if (answer && isSameCase()) context.dispatchMe(answer.folder);
  },

  async GetPreviousConsultations(context: HandlerContext<PreviousConsultations>, id: Id): Promise<void> {
    const isSameCase = sameCase(context);
    const page = await quietly(context, () =>
      http.get<PreviousConsultations>("/consultation/fetchPreviousConsultationsSharedStatus", { id }),
    );
    if (page && isSameCase()) context.dispatchMe(page);
  },
};

function sameCase({ currentState }: Pick<HandlerContext, "currentState">): () => boolean {
  const idNow = (): Id | null | undefined => currentState<DoctorState>().getIn(["livecall", "newCall", "id"]);
  const id = idNow();
  // A case that was booked a moment ago has no id there yet, and neither has the next one.
  const isSameWizard = claimWizard.join();
  return () => isSameWizard() && isSameId(idNow(), id);
}
