import type { KeyboardEvent } from "react";

/** For a form that only its button sends: Enter in an answer would send what is half written. */
export function keepUnsent(event: KeyboardEvent): void {
  if (event.key === "Enter" && event.target instanceof HTMLInputElement) event.preventDefault();
}
