import { useEffect, useRef } from "react";
import type { ConfiguredNode } from "../../../utils/configurationNode";

/**
 * For what takes time, such as a question or a picture that is scaled: the node as it is when that has ended, and none
 * once another one is edited.
 */
export function useNodeNow(selected: ConfiguredNode): () => ConfiguredNode | null {
  const latest = useRef<ConfiguredNode | null>(selected);
  useEffect(() => {
    latest.current = selected;
    return () => {
      latest.current = null;
    };
  }, [selected]);
  return () => latest.current;
}
