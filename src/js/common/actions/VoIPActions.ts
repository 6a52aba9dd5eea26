import { buildActions, SimpleAction } from "../utils/buildActions";

/** Telephone calls from the browser. */
export const VoIPActions = buildActions({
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
