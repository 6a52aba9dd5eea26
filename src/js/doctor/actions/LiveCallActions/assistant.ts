/*
 * Lets an assistant look up and choose the clinician for whom a case is written. A search sends
 * its keyword and practice to the server, stores what was found through SearchedDoctors, and then
 * hands the same items to the caller's callback, if there is one. Choosing, clearing and asking
 * again are plain messages to the store.
 */
import { quietly } from "../../../common/actions/attempt";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { Clinician } from "../../reducers/livecall/LiveCallState";
import { LiveCallActions } from ".";

type ClinicianSearch = {
  /** Empty for all. */
  keyword: string;
  practiceId: Id;
  callback?: (answer: { options: Clinician[] }) => void;
};

/** For which clinician an assistant writes the case. */
export const assistantHandlers = {
  async SearchForDoctors(
    context: HandlerContext<{ keyword: string }>,
    { keyword, practiceId, callback }: ClinicianSearch,
  ): Promise<void> {
    const { SearchedDoctors } = LiveCallActions.Actions;
    // Just the keyword goes to the store; the callback and the practice stay with this handler.
    context.dispatchMe({ keyword });
    const answer = await quietly(context, () =>
      http.get<{ items: Clinician[] }>("/api/admin/doctors/assistant", { keyword, practiceId }),
    );
    // After a failed search the callback is not called, so a caller must not rely on it to end its
    // own waiting.
    if (!answer) return;
    await context.dispatch(SearchedDoctors(answer));
    callback?.({ options: answer.items });
  },

  SearchedDoctors: SimpleAction<{ items: Clinician[] }>(),
  ResetSearchResult: SimpleAction(),
  SelectDoctorToAssistant: SimpleAction<Clinician | null>(),
  /** Asks the assistant once more for whom the case is. */
  ToggleRecheckAssistantModal: SimpleAction<boolean>(),
};
