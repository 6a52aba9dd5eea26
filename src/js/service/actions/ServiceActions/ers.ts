/*
 * Fetches the two lists of e-RS codes within an e-RS session and stores each one that arrives. The
 * work is handed to `WithErsSession` as a callback, which receives a way to sign in again when an
 * answer calls for that.
 */
import { attempt } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import { UserActions } from "../../../common/actions/UserActions";
import type { ErsReferenceData } from "../../../common/records/cases/ErsReferenceData";
import { failureOf, http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { isUnauthorised, refusalText, unexpectedText } from "../../../specialist/utils/ersAnswers";
import { ServiceActions } from ".";

/** What the e-Referral Service calls the services that cases go to. */
export const ersHandlers = {
  /** The specialties and clinic types that referrals have to name. */
  RefreshErsReferenceData(context: HandlerContext): void {
    const { FetchedErsClinicTypeData, FetchedErsReferenceData } = ServiceActions.Actions;
    // `signInAgain` takes the status that made another session necessary.
    async function fetch(signInAgain: (status: number) => void): Promise<void> {
      context.dispatchMe();
      const answers = await attempt(
        context,
        async () => [await retrieve("SPECIALTY"), await retrieve("CLINIC-TYPE")] as const,
        (error) => notRetrieved(failureOf(error).status),
      );
      if (!answers) return;
      const [specialties, clinicTypes] = answers;
      // Each list is judged by its own status, so one can be stored though the other was refused.
      if (specialties.status === 200) context.dispatch(FetchedErsReferenceData(specialties));
      if (clinicTypes.status === 200) context.dispatch(FetchedErsClinicTypeData(clinicTypes));

      // Both may need another session, and the card is asked for once.
      if (specialties.status !== 200) signInAgain(specialties.status);
      else if (isUnauthorised(clinicTypes.status)) signInAgain(clinicTypes.status);
      // Past this line the clinic types have failed for a reason that signing in doesn't mend, and
      // the user has to hear of it.
      if (clinicTypes.status === 200 || isUnauthorised(clinicTypes.status)) return;
      const { status, error } = clinicTypes;
      // A 422 brings an explanation of its own, such as "Error E1: No such code"; for others only
      // the status can be told.
      context.dispatch(UIActions.Actions.ShowAlert(status === 422 ? refusalText(error) : notRetrieved(status)));
    }
    context.dispatch(UserActions.Actions.WithErsSession({ callback: fetch }));
  },

  FetchedErsReferenceData: SimpleAction<ErsReferenceData>(),
  FetchedErsClinicTypeData: SimpleAction<ErsReferenceData>(),
};

const retrieve = (codeType: string) => http.get<ErsReferenceData>("/api/ers/retrieveReferenceData", { codeType });

const notRetrieved = (status: number) => unexpectedText("retrieving e-RS reference data", status);
