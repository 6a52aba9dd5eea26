import type { HandlerContext } from "../utils/store/buildActions";
import { confirmed } from "./confirmed";

/** Whether a patient who did not answer in time shall get another link to the questionnaire. */
export const confirmedResend = (context: Pick<HandlerContext, "dispatch">) =>
  confirmed(context, {
    title: "Resend patient questionnaire?",
    message:
      "The link originally sent to this patient has expired. You will need to send them a new link for them to complete the questionnaire.",
    okLabel: "Resend",
  });
