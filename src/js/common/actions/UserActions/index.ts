import { buildActions } from "../../utils/store/buildActions";
import { accountHandlers } from "./account";
import { careIdentityHandlers } from "./careIdentity";
import { consultationFileHandlers } from "./consultationFiles";
import { consultationListHandlers } from "./consultationList";
import { contactPracticeHandlers } from "./contactPractice";
import { dictationHandlers } from "./dictation";
import { eReferralHandlers } from "./eReferral";
import { letterHandlers } from "./letters";
import { organisationHandlers } from "./organisations";
import { patientRequestHandlers } from "./patientRequests";
import { phoneNumberHandlers } from "./phoneNumbers";
import { profileHandlers } from "./profile";
import { questionHandlers } from "./questions";
import { sessionHandlers } from "./session";
import { videoConsultationHandlers } from "./videoConsultations";

/** Everything about the signed-in user, the same in every application. */
export const UserActions = buildActions({
  ...sessionHandlers,
  ...organisationHandlers,
  ...questionHandlers,
  ...profileHandlers,
  ...accountHandlers,
  ...phoneNumberHandlers,
  ...videoConsultationHandlers,
  ...consultationFileHandlers,
  ...consultationListHandlers,
  ...patientRequestHandlers,
  ...letterHandlers,
  ...contactPracticeHandlers,
  ...eReferralHandlers,
  ...careIdentityHandlers,
  ...dictationHandlers,
});
