import { SimpleAction } from "../../../common/utils/buildActions";

/** Cases on their way to the e-Referral Service. */
export const ersHandlers = {
  FetchErsConsultation: SimpleAction<{ offset: number; submitted: boolean }>(),
};
