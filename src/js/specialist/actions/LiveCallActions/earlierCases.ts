/*
 * Fetches a page of the patient's earlier completed cases and hands it to the store. An answer
 * counts only if no later fetch has begun and the case it was asked for is still open, so a slow
 * one can neither replace a newer page nor land on another case.
 */
import { quietly } from "../../../common/actions/attempt";
import { placeOnScreen } from "../../../common/actions/placeOnScreen";
import type { Id } from "../../../common/records/people/UserRecord";
import { http } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { RelatedCompletedCases } from "../../reducers/livecall/LiveCallState";
import { isOpen } from "../openCase";
import { LiveCallActions } from ".";

/** `serviceIds`: joined by commas, "-1" for none of them; absent for all. */
type EarlierCasesPage = { id: Id; serviceIds?: string; offset?: number; max?: number };

/**
 * Shared by all calls: each new fetch turns the `isLatest` of those before it false.
 */
const claimEarlierCases = placeOnScreen();

/** What the patient was seen for before. */
export const earlierCaseHandlers = {
  // Without `offset` and `max` the first five cases are asked for; the five after them need offset
  // 5.
  async FetchPatientRelCompletedCalls(
    context: HandlerContext,
    { id, serviceIds, offset = 0, max = 5 }: EarlierCasesPage,
  ): Promise<void> {
    const { FetchedPatientRelCompletedCalls } = LiveCallActions.Actions;
    const isLatest = claimEarlierCases();
    context.dispatchMe();
    const answer = await quietly(context, () =>
      http.query<RelatedCompletedCases>("/consultation/relPatientCompletedCallByCallId", {
        id,
        ...(serviceIds !== undefined && { serviceIds }),
        offset,
        max,
      }),
    );
    if (answer && isLatest() && isOpen(context, id)) context.dispatch(FetchedPatientRelCompletedCalls(answer));
  },

  FetchedPatientRelCompletedCalls: SimpleAction<RelatedCompletedCases>(),
};
