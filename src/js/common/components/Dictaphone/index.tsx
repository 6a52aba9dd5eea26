import { useEffect, useEffectEvent } from "react";
import { type DictaphoneProps, useDictaphone } from "./useDictaphone";

/** Shows nothing: it records while its owner keeps it. */
export function Dictaphone({ onError, ...props }: DictaphoneProps & { onError?: (reason: string) => void }): null {
  const { error } = useDictaphone(props);
  const report = useEffectEvent((reason: string) => onError?.(reason));
  useEffect(() => {
    if (error) report(error);
  }, [error]);
  return null;
}
