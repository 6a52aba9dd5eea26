import type { CaseRecord } from "../../../common/records/CaseRecord";
import type { NewCall } from "../../../common/records/NewCall";
import type { FieldAnswer } from "../../../common/records/ReferralForm";
import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

/** The written request, its draft and its dictated recordings. */
export const writtenCaseHandlers = {
  ConsultingByMail: SimpleAction<"text" | "textBooking">(),
  ChangeInputFormValue: SimpleAction<{ id: Id; value: FieldAnswer }>(),
  SaveByDraft: SimpleAction(),
  SaveDraftConsultation: SimpleAction<Partial<NewCall>>(),
  DeletedDraft: SimpleAction(),
  EditDraftConsultation: SimpleAction<NewCall>(),
  EditQuestionConsultation: SimpleAction<NewCall>(),
  FetchSubmitCall: SimpleAction<CaseRecord | null>(),
  TranscribedRecording: SimpleAction<{ uuid: string }>(),
  RemoveTranscribedRecording: SimpleAction<string>(),
};
