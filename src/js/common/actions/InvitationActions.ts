import { buildActions, SimpleAction } from "../utils/buildActions";
import type { Fields } from "../utils/persistent";

/** Invitations to a video call. */
export const InvitationActions = buildActions({
  InvitationReceived: SimpleAction<Fields>(),
  InvitationRefuse: SimpleAction(),
  /** From when specialists may be invited again, in milliseconds since the epoch. */
  RenewInvitationTime: SimpleAction<number>(),
  CanceledInvitation: SimpleAction(),
});
