/*
 * Shows a message's markup as a paragraph and takes over clicks on its web links.
 */
import type { MouseEvent, ReactElement } from "react";
import { openBrowser } from "../../utils/detectBroswer";
import type { Message } from "../../utils/texts/markup";
import classes from "../Alert.module.css";
import { Html } from "../controls/Html";

/** Web links leave the application; telephone and mail links are the platform's own. */
function openWebLink(event: MouseEvent): void {
  // The click may land on an element inside the link, such as bold text, so the link is sought
  // upwards from there; a click beside any link finds none and is left alone.
  const link = (event.target as Element).closest("a");
  if (!link?.getAttribute("href")?.startsWith("http")) return;
  event.preventDefault();
  event.stopPropagation();
  openBrowser(link.href, "_system");
}

export function MessageParagraph({ message, centred = false }: { message: Message; centred?: boolean }): ReactElement {
  return (
    <Html
      message={message}
      className={`${classes.message} selectable-text ${centred ? "text-center" : "text-left"}`}
      onClick={openWebLink}
    />
  );
}
