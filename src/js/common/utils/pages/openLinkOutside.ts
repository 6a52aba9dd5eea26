import type { MouseEvent } from "react";
import { openBrowser } from "../detectBroswer";

/** For clicks in stored rich text: its links must not lead away from what is half done on the page. */
export function openLinkOutside(event: MouseEvent): void {
  const link = (event.target as Element).closest("a");
  if (!link) return;
  event.preventDefault();
  event.stopPropagation();
  openBrowser(link.href, "_system");
}
