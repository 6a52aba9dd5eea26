import { buildActions, SimpleAction } from "../utils/buildActions";

/** Telephone calls from the browser. */
export const VoIPActions = buildActions({
  /** With the token that the server gave the case. */
  Setup: SimpleAction<{ token?: string }>(),
  Ready: SimpleAction(),
  /** What the dialer says while the call lasts. */
  MakeVoIPCall: SimpleAction<string | undefined>(),
  Connecting: SimpleAction(),
  Connected: SimpleAction(),
  Disconnected: SimpleAction(),
  Close: SimpleAction(),
  Maximise: SimpleAction(),
  Minimise: SimpleAction(),
  Prompt: SimpleAction<string>(),
  PressedKey: SimpleAction<string>(),
  HangUp: SimpleAction(),
});
