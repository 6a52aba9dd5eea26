import { useEffect, useRef } from "react";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { mayLeave, type WorkName } from "../../../common/utils/typing/unsavedWork";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";

const { DiscardReferralFormChanges } = ReferralFormActions.Actions;

/**
 * The edited form's writer is asked before it is left. What comes back asks before another form takes its place: that one
 * may still be refused, so the edits stay until it has come.
 */
export function useFormGuard(edited: Persistent<ReferralForm> | null, dispatch: Dispatch): () => Promise<boolean> {
  const isReplacing = useRef(false);
  const name: WorkName | null = edited && `form ${edited.get("id")}`;
  useUnsavedWork(
    () => {
      if (!isReplacing.current) dispatch(DiscardReferralFormChanges());
    },
    name !== null && { name },
  );
  useEffect(() => () => void dispatch(DiscardReferralFormChanges()), [dispatch]);

  return async () => {
    if (!name) return true;
    isReplacing.current = true;
    return mayLeave(name).finally(() => {
      isReplacing.current = false;
    });
  };
}
