import { attempt, quietly } from "../../../common/actions/attempt";
import type { CaseInHand } from "../../../common/actions/caseInHand";
import { pastFailure } from "../../../common/actions/pastFailure";
import { pastConflicts } from "../../../common/actions/repeatLater";
import { fetchCase } from "../../../common/actions/whereabouts";
import type { CaseRecord, PreviousConsultations } from "../../../common/records/cases/CaseRecord";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import { http, isLost } from "../../../common/utils/server/http";
import { type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import type { DoctorState } from "../../store";
import { caseInHand, isInHand } from "../caseInHand";
import { claimWizard } from "../caseInWizard";
import { afterLastRequest } from "../draftSaving";
import { MessageListActions } from "../MessageListActions";
import { LiveCallActions } from ".";

const CONFLICT_DELAY = 500;

/** Where in the slice the list lies that shows an earlier case. */
export type PreviousCasesPath =
  | readonly ["call", "previousConsultations", "cases"]
  | readonly ["newCall", "previousConsultations", "cases"]
  | readonly ["newCall", "pendingCall", "previousConsultations", "cases"];

export type PreviousCase = { id: Id; path?: PreviousCasesPath };

type Page = Pick<PreviousConsultations, "offset" | "max">;

/** The patient's earlier cases, and which of them go with this one. */
export const previousCaseHandlers = {
  async PreparePreviousConsultations(
    context: HandlerContext<PreviousConsultations>,
    { offset, max }: Page,
  ): Promise<void> {
    const state = context.currentState<DoctorState>();
    const livecall = state.get("livecall");
    const isManaging = window.location.href.includes("practices");
    const nhsNumber = patientIn(livecall);
    const fields = {
      offset,
      max,
      nhsNumber,
      practiceId: state.getIn(["user", isManaging ? "currentManagingPracticeId" : "currentPracticeId"]),
      relevantCaseId: caseInHand(context).caseId,
    };
    const isInWizard = claimWizard.join();
    // The next case may be the same patient's: what goes with this one is not to go with that.
    const isSameCase = (): boolean =>
      isInWizard() && patientIn(context.currentState<DoctorState>().get("livecall")) === nhsNumber;
    const fetchPage = () => http.get<PreviousConsultations>("/consultation/previousConsultations", fields);
    const page = await quietly(context, () => pastConflicts(fetchPage, CONFLICT_DELAY, isSameCase));
    if (page && isSameCase()) context.dispatchMe(page);
  },

  FetchedPreviousConsultations: SimpleAction<PreviousConsultations>(),

  async SharePreviousConsultation(context: HandlerContext, earlier: PreviousCase): Promise<void> {
    const { SharedPreviousConsultation } = LiveCallActions.Actions;
    const refusal = "There was an issue sharing the case. Please try again later.";
    const work = caseInHand(context);
    const isShared = await changeShared(context, work, "shareConsultation", earlier, refusal);
    if (isShared && isInHand(context, work)) context.dispatch(SharedPreviousConsultation(earlier));
  },

  async UnsharePreviousConsultation(context: HandlerContext, earlier: PreviousCase): Promise<void> {
    const { SharedPreviousConsultation, UnsharedPreviousConsultation } = LiveCallActions.Actions;
    const refusal = "The was an issue un-sharing the case. Please try again later.";
    const work = caseInHand(context);
    // At once: a draft that saves itself meanwhile would share it again.
    context.dispatch(UnsharedPreviousConsultation(earlier));
    const isUnshared = await changeShared(context, work, "unshareConsultation", earlier, refusal);
    if (!isUnshared && isInHand(context, work)) context.dispatch(SharedPreviousConsultation(earlier));
  },

  SharedPreviousConsultation: SimpleAction<PreviousCase>(),
  UnsharedPreviousConsultation: SimpleAction<PreviousCase>(),
};

const patientIn = (livecall: DoctorState["livecall"]): string | undefined =>
  livecall.getIn(["newCall", "patient", "nhsNumber"]) ?? livecall.getIn(["call", "patient", "nhsNumber"]);

/** Tells whether it is done. A case that the server doesn't have yet takes the ticks with it. */
async function changeShared(
  context: HandlerContext,
  { caseId: consultationId }: CaseInHand,
  operation: "shareConsultation" | "unshareConsultation",
  earlier: PreviousCase,
  refusal: string,
): Promise<boolean> {
  if (!consultationId) return true;
  const fields = { consultationId, sharedId: earlier.id };
  const request = () => http.post<{ consultation: CaseRecord }>(`/consultation/${operation}`, fields);
  // The draft's save under way shares what was ticked when it began.
  const send = () => (operation === "unshareConsultation" ? afterLastRequest(request) : request());
  /** Else the specialist would read an earlier case that is not ticked here, or miss one that is. */
  const look = async (error: unknown) => {
    const consultation = isLost(error) ? await fetchCase(consultationId) : undefined;
    const isShared = consultation?.sharedCaseIds?.some((id) => isSameId(id, earlier.id)) ?? false;
    return consultation && isShared === (operation === "shareConsultation") ? { consultation } : undefined;
  };
  const answer = await attempt(context, () => pastFailure(send, look), refusal);
  if (answer) context.dispatch(MessageListActions.Actions.AttachedFileChanged({ consultation: answer.consultation }));
  return answer !== undefined;
}
