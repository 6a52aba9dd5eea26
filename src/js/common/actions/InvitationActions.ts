import { buildActions, SimpleAction } from "../utils/buildActions";
import type { Fields } from "../utils/persistent";

/** Invitations to a video call. */
export const InvitationActions = buildActions({
  InvitationReceived: SimpleAction<Fields>(),
  InvitationRefuse: SimpleAction(),
});
