import { later } from "../../utils/pages/later";
import { Waiting } from "./Loaded";

/** For a view, a tab or another part that has its place on the page: something stands there until it has come. */
export const laterPanel: typeof later = (fetchScreen, options) =>
  later(fetchScreen, { meanwhile: Waiting, ...options });
