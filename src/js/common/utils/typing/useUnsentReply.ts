import { useState } from "react";
import type { Id } from "../../records/people/UserRecord";
import type { UnsavedWork } from "./unsavedWork";
import { useUnsavedWork } from "./useUnsavedWork";

export const unsentReply = (caseId: Id): UnsavedWork => ({
  name: `reply ${caseId}`,
  loss: `Your reply to case ${caseId} has not been sent.`,
});

/** For whatever holds a form to reply to a case. `close` asks before it loses the reply. */
export function useUnsentReply(
  caseId: Id,
  onClose: () => void,
): { close: () => void; isWritten: boolean; onWritten: (isWritten: boolean) => void } {
  const [isWritten, onWritten] = useState(false);
  return { close: useUnsavedWork(onClose, isWritten && unsentReply(caseId)), isWritten, onWritten };
}
