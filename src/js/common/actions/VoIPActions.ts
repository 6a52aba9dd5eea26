/*
 * Sets up the browser's voice device with a token and takes a call from dialling to the closing of
 * its dialer. The store holds what the dialer shows, while the call itself is kept in
 * callUnderWay. Connecting and HangUp claim the dialer and the other steps join that claim, so
 * late events and timers of an earlier call are ignored. Hanging up also tells the live case, on
 * pages that have cases of their own.
 */
import type { MapOf } from "immutable";
import { type VoiceCall, voiceDevice } from "../../platform/voiceDevice";
import type { CommonState } from "../reducers/CommonState";
import { isDirect, type VoIPState } from "../reducers/voip";
import { pageHas } from "../utils/pages/abilities";
import { http } from "../utils/server/http";
import { SERVER_ADDRESS } from "../utils/server/settings";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/store/buildActions";
import { reportFailure } from "./attempt";
import { placeOnScreen } from "./placeOnScreen";

type StateWithDialer = CommonState & { voip: MapOf<VoIPState> };

type CallToPlace = {
  /** What the dialer says while the call lasts. */
  prompt?: string;
  /** Whom to call, where the token doesn't say. */
  args?: { callPhoneNumber?: string };
};

const VALID_DIGITS = "0123456789#*";

/** So long the dialer says that the call has ended. */
const CLOSE_DELAY = 1000;

const claimDevice = placeOnScreen();

/** For one call; what is still heard of an earlier one changes nothing. */
const claimDialer = placeOnScreen();

/**
 * Set when a call is placed and cleared by Disconnected; keys and hanging up reach the device
 * through it.
 */
let callUnderWay: VoiceCall | undefined;

/** Telephone calls from the browser. */
export const VoIPActions = buildActions({
  /** For calls that belong to no case. */
  async Prepare({ dispatch, dispatchMe }: HandlerContext, { callback }: { callback: () => void }): Promise<void> {
    dispatchMe();
    const { twilioToken } = await http.query<{ twilioToken?: string }>("/call/twilioToken");
    await dispatch(VoIPActions.Actions.Setup({ token: twilioToken, callback }));
  },

  /** Without a token there are no calls from the browser. */
  async Setup(
    { dispatch, dispatchMe }: HandlerContext,
    { token, callback }: { token?: string; callback?: () => void },
  ): Promise<void> {
    // Claimed before the token is looked at, so a later Setup without one also keeps an earlier
    // set-up from reporting Ready.
    const isLatest = claimDevice();
    dispatchMe();
    if (!token) return;
    try {
      await voiceDevice().setUp({ token, serverAddress: SERVER_ADDRESS });
    } catch (error) {
      reportFailure(error);
      return;
    }
    // With a callback, Ready is not dispatched from here, and the callback runs even if a later
    // Setup has begun.
    if (callback) callback();
    else if (isLatest()) await dispatch(VoIPActions.Actions.Ready());
  },
  Ready: SimpleAction(),

  async MakeVoIPCall(
    { currentState, dispatch, dispatchMe }: HandlerContext<string | undefined>,
    { prompt, args = {} }: CallToPlace,
  ): Promise<void> {
    const { Connected, Connecting, Disconnected, Maximise } = VoIPActions.Actions;
    if (currentState<StateWithDialer>().getIn(["voip", "calling"])) {
      // There is no second line: the call that holds the first one can be ended there.
      await dispatch(Maximise());
      return;
    }
    dispatchMe(prompt);
    dispatch(Connecting());
    // Has to follow Connecting, which claims the dialer for this call; joined earlier, the check
    // would belong to the previous call.
    const isSameCall = claimDialer.join();
    const onConnected = (): void => {
      if (isSameCall()) dispatch(Connected());
    };
    const onEnded = (error?: unknown): void => {
      // Errors are reported even for a call that has lost the dialer; only the state is protected
      // from it.
      if (error) reportFailure(error);
      if (isSameCall()) dispatch(Disconnected());
    };
    try {
      callUnderWay = voiceDevice().placeCall(args, { onConnected, onEnded });
    } catch (error) {
      // A call that cannot be placed ends like any other, so the dialer shows it and closes after
      // CLOSE_DELAY.
      onEnded(error);
    }
  },

  async Connecting({ dispatchMe }: HandlerContext): Promise<void> {
    claimDialer();
    dispatchMe();
  },
  Connected: SimpleAction(),

  async Disconnected({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    // Joins without claiming, so a redial within the delay makes the check false and its dialer
    // stays open.
    const isSameCall = claimDialer.join();
    callUnderWay = undefined;
    dispatchMe();
    setTimeout(() => {
      if (isSameCall()) dispatch(VoIPActions.Actions.Close());
    }, CLOSE_DELAY);
  },

  Close: SimpleAction(),
  Maximise: SimpleAction(),
  Minimise: SimpleAction(),
  Prompt: SimpleAction<string>(),

  async PressedKey({ currentState, dispatchMe }: HandlerContext, character: string): Promise<void> {
    // Spread into single characters because a string's own includes would also accept "12" and "".
    if (![...VALID_DIGITS].includes(character)) return;
    dispatchMe();
    if (currentState<StateWithDialer>().getIn(["voip", "connected"])) callUnderWay?.sendDigit(character);
  },

  async HangUp({ currentState, dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { Close, Disconnected } = VoIPActions.Actions;
    // From here on the device's own onEnded for this call is ignored, as Disconnected is
    // dispatched below.
    const isSameCall = claimDialer();
    // Read before the dispatches below can change the dialer's state.
    const isOfCase = !isDirect(currentState<StateWithDialer>().get("voip"));
    dispatchMe();
    // Must come before Disconnected, which clears callUnderWay.
    callUnderWay?.hangUp();
    dispatch(Disconnected());
    if (isOfCase && pageHas("ownCases")) {
      const { LiveCallActions } = await import("../../doctor/actions/LiveCallActions");
      await dispatch(LiveCallActions.Actions.VoIPHangUp());
    }
    // Closes without the usual delay, unless another call has claimed the dialer while the case
    // was being told.
    if (isSameCall()) await dispatch(Close());
  },
});
