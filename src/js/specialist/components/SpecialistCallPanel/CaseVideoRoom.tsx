/*
 * Puts the video conference on the screen for a video case that is assigned, and reports its end
 * to the store.
 */
import type { ReactElement } from "react";
import { VideoConference } from "../../../common/components/calls/VideoConference";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";

type CaseVideoRoomProps = { call: OpenCase; isWithPatient: boolean; dispatch: Dispatch };

/** Beside the report, while the video call goes on. */
export function CaseVideoRoom({ call, isWithPatient, dispatch }: CaseVideoRoomProps): ReactElement | null {
  const { id, type, status } = call;
  // Any other status removes the conference, as does a case of another type.
  if (type !== "VIDEO" || status !== "ASSIGNED") return null;
  // Passes on only the id of the case.
  const finish = () => dispatch(LiveCallActions.Actions.FinishVideoCall({ id }));
  return <VideoConference call={call} requester={false} isWithPatient={isWithPatient} onFinish={finish} />;
}
