import { useState } from "react";
import type { Id } from "../../records/people/UserRecord";
import { useUnsavedWork } from "./useUnsavedWork";

/** For whatever holds a form to reply to a case. `close` asks before it loses the reply. */
export function useUnsentReply(
  caseId: Id,
  onClose: () => void,
): { close: () => void; onWritten: (isWritten: boolean) => void } {
  const [isWritten, onWritten] = useState(false);
  const loss = `Your reply to case ${caseId} has not been sent.`;
  return { close: useUnsavedWork(onClose, isWritten && { name: `reply ${caseId}`, loss }), onWritten };
}
