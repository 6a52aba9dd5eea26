import type { RefObject } from "react";
import type { ControlProps } from "./fieldProps";

type LongTextToolsProps = { field: ControlProps; input: RefObject<HTMLTextAreaElement | null> };

/** The place beside a long text for dictation and for text read from a picture. */
export function LongTextTools(_place: LongTextToolsProps): null {
  return null;
}
