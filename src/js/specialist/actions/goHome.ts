import { followLink } from "../../common/utils/pages/history";

/** From a case that is done with or left. Further down, a click would meet the cases that others wait for. */
export function goHome(): void {
  followLink("/");
  window.scrollTo(0, 0);
}
