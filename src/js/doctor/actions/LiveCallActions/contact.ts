/*
 * Leads the referrer from the ways of contact that are on offer to the start of the one they
 * choose. An offer is either stored for them to choose from or, if it leaves one way, preselected;
 * the chosen way is then recorded, perhaps with a question about expectations, and started through
 * a table of actions. When a way has closed, or all were busy, a newer offer leads back into the
 * same path. Handlers that wait take their claims before the first await and check them
 * afterwards, so that a late answer does not act on another case.
 */
import { attempt } from "../../../common/actions/attempt";
import { confirmed } from "../../../common/actions/confirmed";
import { prompted } from "../../../common/actions/prompted";
import { UIActions } from "../../../common/actions/UIActions";
import type { ConsultationAvailability } from "../../../common/records/cases/ConsultationAvailability";
import type { ConsultationOption } from "../../../common/records/cases/ConsultationOption";
import type { NewCall } from "../../../common/records/cases/NewCall";
import { isSameId } from "../../../common/reducers/caseRows";
import { surveyDevices } from "../../../common/utils/isWebrtcSupported";
import { isAssistantDoctor } from "../../../common/utils/session/assistants";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import type { DoctorState } from "../../store";
import { claimChoice, claimWizard } from "../caseInWizard";
import { type OfferedOptions, offeredOptions } from "../offeredOptions";
import { closedText, isAnythingOpen, NOTHING_OPEN, presentOffer, WRITE_INSTEAD } from "../whileOffered";
import { LiveCallActions } from ".";

/**
 * The callback gets the offered ways only if the choice is left to the referrer. It is not called
 * when a way is preselected, when an assistant is turned away or when the prompt has been
 * overtaken.
 */
type Offer = { options: ConsultationAvailability; callback?: (options: OfferedOptions | null) => void };

const ALL_BUSY = "There are no specialists available to answer your call right now. Please try again later.";
const EXPECTATIONS = ["Make a referral", "Get advice only"];

/** The way of contact. */
export const contactHandlers = {
  /** The only way is taken at once, unless the referrer should know that everybody is busy, or tries a call again. */
  async PromptForConsultationOption(
    { currentState, dispatch, dispatchMe }: HandlerContext<ConsultationAvailability>,
    { options, callback }: Offer,
  ): Promise<void> {
    const { PreSelectConsultationOption, UpdateAvailability } = LiveCallActions.Actions;
    // Both checks are taken before the survey of devices. Taken after it, they would miss a choice
    // or a case that has changed meanwhile.
    const isLatest = claimChoice.join();
    const isSameCase = claimWizard.join();
    const isTryingAgain = currentState<DoctorState>().getIn(["livecall", "newCall", "tryAgain"]);
    // Must come before offeredOptions, which is handed no devices: a video call without a camera
    // is not to count as a way that is open.
    await surveyDevices();
    if (!isLatest() || !isSameCase()) return;

    const offered = offeredOptions(options);
    // Only a plain true counts as open, not just any truthy value.
    const open = (Object.keys(offered) as ConsultationOption[]).filter((option) => offered[option] === true);
    // Assistants may only write. With calls and text on offer they are taken straight to text;
    // with calls alone they get an alert, and the state stays as it was. A retry passes this by
    // and gets the full choice.
    if (isAssistantDoctor(currentState().get("user")) && !isTryingAgain) {
      if (offered.text) {
        // This path returns before dispatchMe, so the availability has to be stored separately,
        // and before the option that rests on it.
        dispatch(UpdateAvailability(options));
        await dispatch(PreSelectConsultationOption("text"));
      } else {
        await dispatch(UIActions.Actions.ShowAlert("Calls only available to GPs"));
      }
      return;
    }
    // Text alone gives ["text"], which is taken at once. A call alone with callCapacityReached
    // goes on to the options below, and so does an offer with nothing open.
    const [only] = open;
    if (only && open.length === 1 && !options.callCapacityReached && !isTryingAgain) {
      dispatch(UpdateAvailability(options));
      await dispatch(PreSelectConsultationOption(only));
      return;
    }
    // The reducer gets the availability alone, without the callback, which is called once the
    // state is up to date.
    dispatchMe(options);
    callback?.(offered);
  },

  UpdateAvailability: SimpleAction<ConsultationAvailability>(),

  /** What was chosen before has closed: the case goes back to its options with all that it holds. */
  async OfferAgain(context: HandlerContext<ConsultationAvailability>, offer: ConsultationAvailability): Promise<void> {
    const { SelectConsultationOption } = LiveCallActions.Actions;
    const { ShowAlert } = UIActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const isSameCase = claimWizard.join();
    // Returns before the offer is stored, as storing it would open calls to an assistant.
    if (isAssistantDoctor(currentState().get("user"))) {
      await dispatch(ShowAlert(await closedText(offer)));
      return;
    }
    // Stored before anything is asked, so a referrer who declines to write still has the new
    // options in front of them.
    dispatchMe(offer);
    // Bookings are left out of this: with text and a call booking open, the referrer is still
    // asked whether to write instead.
    const { call, videocall, callBack, text } = offeredOptions(offer);
    if (!isAnythingOpen(offer)) {
      // The options give way to the signposting.
      if (!offer.enableSignposting) await dispatch(ShowAlert(NOTHING_OPEN));
    } else if (text && !call && !videocall && !callBack) {
      const isWritten = await confirmed(context, { message: WRITE_INSTEAD });
      if (isWritten && isSameCase()) await dispatch(SelectConsultationOption("text"));
    } else {
      await dispatch(ShowAlert("This contact option is no longer available. Please choose another one."));
    }
  },

  /** All specialists were talking when the options were offered. Somebody may have hung up since. */
  async PreSelectBusyCall(context: HandlerContext): Promise<void> {
    const { PreSelectConsultationOption } = LiveCallActions.Actions;
    const isSameCase = claimWizard.join();
    const chosen = plain<NewCall>(context.currentState<DoctorState>().getIn(["livecall", "newCall"]));
    // An offer that could not be had is turned into an error, so that attempt reports it as a
    // failure. Otherwise it would end like a refusal, and the referrer would be told that all are
    // busy when nobody knows.
    const offer = await attempt(context, async () => {
      const present = await presentOffer(chosen);
      if (!present) throw new Error("Whether somebody is free could not be found out");
      return present;
    });
    if (!offer || !isSameCase()) return;
    // Both conditions are needed: an empty offer has no capacity reached either, yet there is
    // nobody to call.
    if (offer.callAvailable && !offer.callCapacityReached) context.dispatch(PreSelectConsultationOption("call"));
    else await context.dispatch(UIActions.Actions.ShowAlert(ALL_BUSY));
  },

  /** It starts once the referrer has said where the report goes. */
  PreSelectConsultationOption: SimpleAction<ConsultationOption>(),

  /** Some pathways want to know beforehand what the referrer expects of the call. */
  async SelectConsultationOption(
    context: HandlerContext<ConsultationOption>,
    option: ConsultationOption,
  ): Promise<void> {
    const { UpdateReasonOfCall } = LiveCallActions.Actions;
    const { currentState, dispatch, dispatchMe } = context;
    const isSameCase = claimWizard.join();
    // Recorded before the question, so the option stays in the state even if the referrer goes
    // back; only the start is held up.
    dispatchMe(option);
    if (asksForReason(currentState<DoctorState>().getIn(["livecall", "newCall"]))) {
      const reason = await prompted(context, {
        title: "Before connecting you, please tell us what your expectations are:",
        message: "I expect to:",
        options: EXPECTATIONS,
        cancelLabel: "Back",
        size: "lg",
      });
      // "Back" gives no reason, and then nothing starts. The same holds if another case has taken
      // over while the prompt was open.
      if (!reason || !isSameCase()) return;
      dispatch(UpdateReasonOfCall(String(reason)));
    }
    await dispatch(STARTS[option]());
  },

  UpdateReasonOfCall: SimpleAction<string>(),
};

/**
 * Each entry is a function, so LiveCallActions is read when a way is chosen and not while this
 * module loads. The Record type demands an entry for each option. The two call bookings share one
 * action, whose flag is true for video.
 */
const STARTS: Record<ConsultationOption, () => DeferredAction<unknown>> = {
  call: () => LiveCallActions.Actions.ConsultByCall({ type: "CALL" }),
  videocall: () => LiveCallActions.Actions.ConsultByCall({ type: "VIDEO" }),
  callBack: () => LiveCallActions.Actions.PreConsultByCallback("callBack"),
  text: () => LiveCallActions.Actions.ConsultByMailSingleProgress("text"),
  textBooking: () => LiveCallActions.Actions.BookingTextConsultation("textBooking"),
  callBooking: () => LiveCallActions.Actions.ConsultByCallBooking(false),
  videocallBooking: () => LiveCallActions.Actions.ConsultByCallBooking(true),
};

/** A triage hub decides, unless it leaves that to its pathway with a null; without the setting it does not ask. */
function asksForReason(newCall: Persistent<NewCall>): boolean {
  const service = newCall.get("specialities")?.find((one) => isSameId(one.get("id"), newCall.get("specialityId")));
  const pathway = service?.get("pathways")?.find((one) => isSameId(one.get("id"), newCall.get("pathwayId")));
  if (!newCall.get("pathwayId") || !pathway) return false;
  const triageHubId = newCall.get("triageHubId");
  // Without a chosen hub, or with one that the pathway does not list, own becomes null below and
  // the pathway decides.
  const triageHub = triageHubId && pathway.get("triageHubs")?.find((one) => isSameId(one.get("id"), triageHubId));
  const own = triageHub ? triageHub.get("promptForReasonOfCall") : null;
  // The comparison with null is strict on purpose: with a pathway that says true, a hub's null
  // gives true, but a hub without the setting gives undefined and so false. A "??" would treat
  // both alike.
  return Boolean(own === null ? pathway.get("promptForReasonOfCall") : own);
}
