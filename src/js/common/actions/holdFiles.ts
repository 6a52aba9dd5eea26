import { holdWork, type UnsavedWork } from "../utils/typing/unsavedWork";

export const UNSENT = "Some files have not been uploaded, and would be lost.";

const FILES: UnsavedWork = { name: "upload files", loss: UNSENT, outlivesView: true };

/** Whatever lies below can be left meanwhile, but not the page. What comes back ends it. */
export const holdFiles = (): (() => void) => holdWork(() => [FILES]);

/** While the question about them that is open now stays open: another one that takes its place drops them, too. */
export function holdWhileAsked(openQuestion: () => unknown): () => void {
  const asked = openQuestion();
  return holdWork(() => (openQuestion() === asked ? [FILES] : []));
}
