import type { ReactElement } from "react";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";

/** The place of the video room. */
export function CaseVideoRoom({ call }: { call: OpenCase }): ReactElement | null {
  if (call.type !== "VIDEO" || call.status !== "ASSIGNED") return null;
  return <h2 className="visually-hidden">Video call</h2>;
}
