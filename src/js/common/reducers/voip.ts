import type { MapOf } from "immutable";
import type { LiveCallActions } from "../../doctor/actions/LiveCallActions";
import type { VoIPActions } from "../actions/VoIPActions";
import { createReducer } from "../utils/store/createReducer";
import { mapOf, patch } from "../utils/store/persistent";

export type VoIPState = {
  /** The dialer is shown. */
  opened: boolean;
  /** A call is being placed or goes on. */
  calling: boolean;
  connected: boolean;
  /** Calls can be placed with the token that came last. */
  ready: boolean;
  /** What the dialer says. */
  prompt?: string | null;
};

export const INITIAL_VOIP_STATE = mapOf<VoIPState>({ opened: false, calling: false, connected: false, ready: false });

/** Whoever was rung directly has no part in a case that comes meanwhile: they must not stay on the line unseen. */
export const isDirect = (state: MapOf<VoIPState>): boolean => Boolean(state.get("prompt")?.startsWith("Calling "));

const ENDED = { calling: false, connected: false };

/** Telephone calls from the browser. */
export const voip = createReducer(INITIAL_VOIP_STATE)
  .reactTo<typeof VoIPActions>({
    Setup: (state) => state.set("ready", false),
    Ready: (state) => state.set("ready", true),
    MakeVoIPCall: (state, prompt) => state.set("prompt", prompt),
    Connecting: (state) => patch(state, { opened: true, calling: true, connected: false }),
    Connected: (state) => patch(state, { calling: true, connected: true }),
    // Whoever closes the dialer now still ends the call that it was about, and no other.
    Disconnected: (state) => patch(state, ENDED),
    Close: (state) => patch(state, { ...ENDED, opened: false, prompt: null }),
    Maximise: (state) => state.set("opened", true),
    Minimise: (state) => state.set("opened", false),
    Prompt: (state, prompt) => (isDirect(state) ? state : state.set("prompt", prompt)),
  })
  .reactToEvery<typeof LiveCallActions>({
    // Once a specialist has answered, the dialer makes room for the case.
    RefreshedLiveCall: (state, { call }) =>
      call?.status === "ASSIGNED" && !isDirect(state) ? state.set("opened", false) : state,
  })
  .build();
