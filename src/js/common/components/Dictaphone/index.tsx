/*
 * Runs the dictation hook without drawing anything, and passes both its errors and a break-off to
 * onError as text.
 */
import { useEffect, useEffectEvent } from "react";
import { type DictaphoneProps, useDictaphone } from "./useDictaphone";

const BROKEN_OFF = "The microphone has stopped. Press it again to keep dictating.";

type RecorderProps = Omit<DictaphoneProps, "onBreakOff"> & { onError?: (reason: string) => void };

/** Shows nothing: it records while its owner keeps it. */
export function Dictaphone({ onError, ...props }: RecorderProps): null {
  const { error } = useDictaphone({ ...props, onBreakOff: () => onError?.(BROKEN_OFF) });
  // Calls the newest onError without being a dependency of the effect, so a new callback from the
  // owner does not report the same error again.
  const report = useEffectEvent((reason: string) => onError?.(reason));
  useEffect(() => {
    if (error) report(error);
  }, [error]);
  return null;
}
