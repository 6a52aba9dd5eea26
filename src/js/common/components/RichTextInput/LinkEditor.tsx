import { Button } from "antd";
import { type KeyboardEvent, type ReactElement, useRef } from "react";
import { Checkbox } from "../controls/Checkbox";
import classes from "./RichTextInput.module.css";

/** As the text holds them. */
export type LinkAttributes = { href: string; target?: string | null; rel?: string | null };

type LinkEditorProps = {
  /** Nothing, where there is no link yet. */
  link: Partial<LinkAttributes>;
  /** Hears nothing when there is to be no change. */
  onDone: (link?: LinkAttributes) => void;
};

/** Where a link leads, and how it is followed. */
export function LinkEditor({ link, onDone }: LinkEditorProps): ReactElement {
  const address = useRef<HTMLInputElement>(null);
  const newTab = useRef<HTMLInputElement>(null);
  const noFollow = useRef<HTMLInputElement>(null);
  const relations = link.rel?.split(" ") ?? [];

  function finish(): void {
    const href = address.current?.value.trim();
    const opensTab = newTab.current?.checked;
    const rel = [
      ...relations.filter((relation) => relation !== "noopener" && relation !== "nofollow"),
      // The text is also read where this application can't see to it, in e-mails.
      opensTab && "noopener",
      noFollow.current?.checked && "nofollow",
    ];
    const target = opensTab ? "_blank" : null;
    onDone(href ? { href: withProtocol(href), target, rel: rel.filter(Boolean).join(" ") || null } : undefined);
  }

  function pressKey(event: KeyboardEvent): void {
    if (event.key !== "Enter" && event.key !== "Escape") return;
    // Neither the form is meant nor the dialog.
    event.preventDefault();
    event.stopPropagation();
    if (event.key === "Enter") finish();
    else onDone();
  }

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a frame, and can't lay out its fields
    <div className={classes.link} role="group" aria-label="Link" onKeyDown={pressKey}>
      <input
        ref={address}
        className={classes.address}
        // biome-ignore lint/a11y/noAutofocus: it was asked for just now
        autoFocus
        aria-label="Web or e-mail address"
        placeholder="Web or e-mail address"
        defaultValue={link.href}
      />
      <Checkbox ref={newTab} defaultChecked={link.target === "_blank"}>
        Open link in new tab
      </Checkbox>
      <Checkbox ref={noFollow} defaultChecked={relations.includes("nofollow")}>
        No follow
      </Checkbox>
      <Button onClick={finish}>OK</Button>
    </div>
  );
}

/** Readers are given no other links. */
function withProtocol(address: string): string {
  if (/^(https?|mailto):/i.test(address)) return address;
  // Behind a slash it is the name of a channel or profile on a web site.
  return /^[^/]+@/.test(address) ? `mailto:${address}` : `https://${address}`;
}
