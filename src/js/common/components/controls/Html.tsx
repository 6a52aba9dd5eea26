import type { HTMLAttributes, ReactElement } from "react";
import { type Message, toMarkup } from "../../utils/texts/markup";

type HtmlProps = Omit<HTMLAttributes<HTMLDivElement>, "children"> & { message: Message };

/** The one place where mark-up enters the page. */
export function Html({ message, ...attributes }: HtmlProps): ReactElement {
  // biome-ignore lint/security/noDangerouslySetInnerHtml: a `Markup` is safe by the way it is made
  return <div {...attributes} dangerouslySetInnerHTML={{ __html: toMarkup(message).html }} />;
}
