import { useEffect, useRef } from "react";
import { holdWork, mayLeave, type UnsavedWork } from "./unsavedWork";

/** What is saved by itself is better held by its actions: they outlive the screen. */
type FinishedByHand = Omit<UnsavedWork, "save" | "needsPage">;

/**
 * For a screen that holds what only its user can finish, such as a letter; nothing while there is none. What comes back
 * tells whether the screen may close, and asks where something would be lost:
 * `const mayClose = useUnsavedWork(text !== "" && { name: "letter 12", loss: "Your letter has not been sent." })`
 */
export function useUnsavedWork(work: FinishedByHand | false | null | undefined): () => Promise<boolean> {
  const latest = useRef(work);
  useEffect(() => {
    latest.current = work;
  });
  useEffect(() => holdWork(() => (latest.current ? [latest.current] : [])), []);
  return async () => !latest.current || mayLeave(latest.current.name);
}
