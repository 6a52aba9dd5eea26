/*
 * Takes up a case that came to nothing: places its call again, turns it into a written request, or
 * starts a new case for the same patient and service. A retry first asks what the service offers
 * now and then picks call, text or an alert. Each path waits for the server or the user several
 * times, so after such waits it asks whether the wizard still belongs to this case and otherwise
 * stops without touching it. Replies are built from the current offers and not from the earlier
 * case's names.
 */
import { attempt, NOT_COMPLETED } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { UIActions } from "../../../common/actions/UIActions";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import type { ServiceChoice } from "../../../common/records/cases/NewCall";
import type { Id } from "../../../common/records/people/UserRecord";
import type { ServiceOffer } from "../../../common/records/services/ServiceOffer";
import { isSameId } from "../../../common/reducers/caseRows";
import { http } from "../../../common/utils/server/http";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import type { DoctorState } from "../../store";
import { agreedInTime } from "../agreedInTime";
import { claimWizard } from "../caseInWizard";
import type { OfferedOptions } from "../offeredOptions";
import { NOTHING_OPEN, WRITE_INSTEAD } from "../whileOffered";
import { LiveCallActions } from ".";
import { holdBuiltCase } from "./builtCase";
import type { CreatedCase } from "./creation";

const SERVICE_GONE = "The speciality and pathway associated with the case is no longer available.";

/** What the referrer changes about the call; left out, it is placed as it was. */
type Retry = { newCall?: boolean; callback?: boolean };

/** An earlier case is taken up again, or answered by a new one. */
export const retryingHandlers = {
  /** Meanwhile the wizard shows nothing, so every way out of this ends in a case or in an empty wizard. */
  async TryAgain(context: HandlerContext<string>, retry: Retry | undefined): Promise<void> {
    const { Cancel, EditDraftConsultation, RestartCall, SetUploadedFiles } = LiveCallActions.Actions;
    const { dispatch } = context;
    // Read before the first wait; the later steps work with this value, whatever case the state
    // holds by then.
    const call = plain<CaseRecord>(context.currentState<DoctorState>().getIn(["livecall", "call"]));
    if (!call) return;
    claimWizard();
    // Joins the claim made just above instead of making another, so it turns false when something
    // else claims the wizard.
    const isSameCase = claimWizard.join();
    context.dispatchMe(call.patient?.nhsNumber ?? "");

    const options = await optionsNow(context, call);
    // Without this, an answer that comes late would restart or cancel on top of the case that is
    // open by now.
    if (!isSameCase()) return;
    // An explicit false counts: a retry with callback false on a case whose callback is true looks
    // for the option to call, not to call back.
    const wantsCallback = retry?.callback ?? call.callback;
    if (!options) {
      // Null says that the service is gone, undefined that no answer was had, so the two need
      // different messages.
      await giveUp(context, options === null ? SERVICE_GONE : NOT_COMPLETED);
    } else if (call.type === "CALL" && options[wantsCallback ? "callBack" : "call"]) {
      if (call.folder) dispatch(SetUploadedFiles(call.folder));
      // What the retry leaves out stays undefined in the request, even where wantsCallback was
      // taken from the case.
      await dispatch(RestartCall({ id: call.id, ...retry }));
    } else if (options.text) {
      // Also reached by a case that isn't of type CALL, even when a call is possible. The referrer
      // must agree, as the case goes on in another form than before.
      const isWritten = await agreedInTime(context, call.id, () => confirmed(context, { message: WRITE_INSTEAD }));
      if (!isSameCase()) return;
      // The wizard shows nothing at this point, so a refusal has to empty it as well.
      if (isWritten) await dispatch(EditDraftConsultation(call.id));
      else await dispatch(Cancel(true));
    } else {
      await giveUp(context, NOTHING_OPEN);
    }
  },

  async RestartCall(context: HandlerContext, { id, newCall, callback }: Retry & { id: Id }): Promise<void> {
    const { AutoReset, CreatedCall } = LiveCallActions.Actions;
    // Joined and not claimed, since a new claim would make the TryAgain that waits for this think
    // that its case had gone.
    const isSameCase = claimWizard.join();
    context.dispatchMe();
    // The handler gives attempt no message, because giveUp shows one whose closing also empties
    // the wizard.
    const created = await attempt(
      context,
      () => http.post<CreatedCase>("/consultation/restart", { consultationId: id, newCall, callback }),
      () => undefined,
    );
    // Checked before success and failure are told apart: neither a created call nor an alert
    // belongs in a wizard that has moved on.
    if (!isSameCase()) return;
    if (!created) {
      await giveUp(context, NOT_COMPLETED);
      return;
    }
    await context.dispatch(CreatedCall(created));
    await context.dispatch(AutoReset());
  },

  /** A new case for the same patient and service. */
  async Reply(context: HandlerContext, call: Persistent<CaseRecord>): Promise<void> {
    const { Cancel, EnteredNHSNumber, FetchSpecialities, SelectedSpeciality } = LiveCallActions.Actions;
    const { ShowAlert } = UIActions.Actions;
    const earlier = plain<CaseRecord>(call);
    // Without true, Cancel can come back with a no, and then the case in the wizard stays and no
    // reply begins.
    if (!(await context.dispatch(Cancel()))) return;
    // Started but not awaited here, so that holdBuiltCase below can take hold of the case while it
    // is being entered. Taken after the wait, it might hold another one.
    const isEntered = context.dispatch(EnteredNHSNumber({ nhsNumber: earlier.patient?.nhsNumber ?? "" }));
    const latest = holdBuiltCase(context);
    // The order matters: services are fetched only after the number has been entered and while the
    // held case is still there.
    if (!(await isEntered) || !latest() || !(await context.dispatch(FetchSpecialities()))) return;
    // Asked again, since the specialities have only now been fetched and the case may have gone
    // during that wait.
    const built = latest();
    if (!built) return;
    const choice = choiceOf(built.specialities ?? [], earlier);
    await context.dispatch(
      typeof choice === "string"
        ? ShowAlert(`${choice} is no longer available. Please select another speciality for your new case.`)
        : SelectedSpeciality({ ...choice, replyCall: earlier }),
    );
  },
};

/** What is open for this case's service now; null when the service is gone, and nothing without an answer. */
async function optionsNow(
  context: HandlerContext<string>,
  call: CaseRecord,
): Promise<OfferedOptions | null | undefined> {
  const { FetchedHospitals, FetchSpecialities, SelectedSpeciality } = LiveCallActions.Actions;
  const { dispatch } = context;
  // Without the list of services nothing can be said about this one, which is not the same as its
  // being gone.
  if (!(await dispatch(FetchSpecialities()))) return undefined;
  await dispatch(FetchedHospitals());
  // Stays undefined if SelectedSpeciality ends without calling back, and TryAgain then says that
  // the request was not completed.
  let options: OfferedOptions | null | undefined;
  await dispatch(
    SelectedSpeciality({
      specialityId: call.departmentId,
      specialityName: call.department,
      pathwayId: call.pathwayId,
      pathwayName: call.pathway,
      triageHubId: call.triageHubId,
      triageHubName: call.triageHub,
      inputForm: call.inputFormTemplate,
      prescreenForm: call.prescreenForm,
      callback: (offered) => {
        options = offered;
      },
    }),
  );
  return options;
}

/**
 * The wizard is not emptied until the alert is closed, so the message is read before the case
 * disappears.
 */
async function giveUp({ dispatch }: Pick<HandlerContext, "dispatch">, message: string): Promise<void> {
  const isSameCase = claimWizard.join();
  const callback = (): void => {
    // The alert may stay open for long; if another case has taken the wizard by then, closing it
    // must not cancel that one.
    if (isSameCase()) dispatch(LiveCallActions.Actions.Cancel());
  };
  await dispatch(UIActions.Actions.ShowAlert({ message, callback }));
}

/** The earlier case's choice as it is offered now, or the name of what is offered no more. */
function choiceOf(offers: ServiceOffer[], earlier: CaseRecord): ServiceChoice | string {
  // Goes from service to pathway to triage hub, each looked for only within the one before, and
  // stops at the first that is missing.
  const service = offers.find(({ id }) => isSameId(id, earlier.departmentId));
  if (!service) return `The specialist service '${earlier.department}'`;
  const pathway = service.pathways?.find(({ id }) => isSameId(id, earlier.pathwayId));
  // A case that had no pathway passes. One that had pathway 5 where the service now offers 6 and 7
  // gives back the pathway's name for the alert.
  if (earlier.pathwayId && !pathway) return `The pathway '${earlier.pathway}'`;
  const triageHub = pathway?.triageHubs?.find(({ id }) => isSameId(id, earlier.triageHubId));
  if (earlier.triageHubId && !triageHub) return `The triage hub '${earlier.triageHub}'`;
  // Names come from the current offer, so a renamed service shows its new name. Each form is taken
  // from the narrowest level that has one, separately: the input form may be the hub's while the
  // prescreen form is the service's.
  return {
    specialityId: service.id,
    specialityName: service.name,
    pathwayId: pathway?.id,
    pathwayName: pathway?.name,
    triageHubId: triageHub?.id,
    triageHubName: triageHub?.name,
    inputForm: triageHub?.inputForm ?? pathway?.inputForm ?? service.inputForm,
    prescreenForm: triageHub?.prescreenForm ?? pathway?.prescreenForm ?? service.prescreenForm,
  };
}
