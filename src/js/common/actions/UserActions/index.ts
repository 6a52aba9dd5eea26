import { buildActions } from "../../utils/buildActions";
import { accountHandlers } from "./account";
import { careIdentityHandlers } from "./careIdentity";
import { contactPracticeHandlers } from "./contactPractice";
import { dictationHandlers } from "./dictation";
import { eReferralHandlers } from "./eReferral";
import { letterHandlers } from "./letters";
import { organisationHandlers } from "./organisations";
import { patientLinkHandlers } from "./patientLinks";
import { phoneNumberHandlers } from "./phoneNumbers";
import { profileHandlers } from "./profile";
import { questionHandlers } from "./questions";
import { sessionHandlers } from "./session";

/** Everything about the signed-in user, the same in every application. */
export const UserActions = buildActions({
  ...sessionHandlers,
  ...organisationHandlers,
  ...questionHandlers,
  ...profileHandlers,
  ...accountHandlers,
  ...phoneNumberHandlers,
  ...patientLinkHandlers,
  ...letterHandlers,
  ...contactPracticeHandlers,
  ...eReferralHandlers,
  ...careIdentityHandlers,
  ...dictationHandlers,
});
