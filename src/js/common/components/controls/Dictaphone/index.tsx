/*
 * Wraps the recorder hook as a component without markup, and passes both a failed opening and a
 * later break-off to the one `onError`.
 */
import { useEffect, useEffectEvent } from "react";
import { type DictaphoneProps, useDictaphone } from "./useDictaphone";

type RecorderProps = Omit<DictaphoneProps, "onBreakOff"> & { onError?: (reason: string) => void };

/** Shows nothing: it records while its owner keeps it. */
export function Dictaphone({ onError, ...props }: RecorderProps): null {
  const { error } = useDictaphone({ ...props, onBreakOff: onError });
  // Reads the latest `onError` without being a dependency, so a new callback from the owner does
  // not report the same error again.
  const report = useEffectEvent((reason: string) => onError?.(reason));
  useEffect(() => {
    if (error) report(error);
  }, [error]);
  return null;
}
