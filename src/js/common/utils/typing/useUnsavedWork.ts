import { useEffect, useRef } from "react";
import { holdWork, mayLeave, type UnsavedWork } from "./unsavedWork";

/** What is saved by itself is held by its actions, which outlive the screen. */
type FinishedByHand = Omit<UnsavedWork, "save" | "drop">;

/**
 * For a screen that holds what only its user can finish, such as a letter; `work` is false while there is nothing to
 * lose. What comes back closes the screen, unless its user is asked and stays:
 * `const close = useUnsavedWork(onHide, text !== "" && { name: "letter 12", loss: "Your letter has not been sent." })`
 */
export function useUnsavedWork(close: () => void, work: FinishedByHand | false): () => void {
  const latest = useRef({ close, work });
  useEffect(() => {
    latest.current = { close, work };
  });
  useEffect(
    () =>
      holdWork(() => {
        const { close: end, work: held } = latest.current;
        const drop = (): void => {
          // Whoever goes on in the same moment isn't asked again.
          latest.current.work = false;
          end();
        };
        return held ? [{ ...held, drop }] : [];
      }),
    [],
  );
  return () => {
    if (work) void mayLeave(work.name);
    else close();
  };
}
