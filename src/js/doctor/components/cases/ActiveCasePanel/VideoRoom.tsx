/*
 * Connects a case in the store to the shared video conference. Four fields are read out of the
 * record into a plain object, and the three ways on (finish, invite, cancel) go back as dispatched
 * actions that carry the case's id.
 */
import type { ReactElement } from "react";
import { InvitationActions } from "../../../../common/actions/InvitationActions";
import { VideoConference } from "../../../../common/components/calls/VideoConference";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { CaseViewProps } from ".";

const { CancelInvitation, SendInvitation } = InvitationActions.Actions;

type VideoRoomProps = CaseViewProps & { isWithPatient: boolean };

/** The referrer waits in it for a specialist, and talks with them. */
export function VideoRoom({ call, isWithPatient, dispatch }: VideoRoomProps): ReactElement {
  const id = call.get("id");
  // The conference sees only these fields of the case: one that it needs besides must be copied
  // here.
  const shown = {
    id,
    twilioVideoToken: call.get("twilioVideoToken"),
    nextInviteTime: call.get("nextInviteTime"),
    specialistId: call.get("specialistId"),
  };
  return (
    <VideoConference
      call={shown}
      requester
      isWithPatient={isWithPatient}
      onFinish={() => dispatch(LiveCallActions.Actions.FinishVideoCall({ id }))}
      onInvite={() => dispatch(SendInvitation(id))}
      onCancel={() => dispatch(CancelInvitation(id))}
    />
  );
}
