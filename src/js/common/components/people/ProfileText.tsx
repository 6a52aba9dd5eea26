/*
 * Shows the text as HTML, but only after `cleanHtml` has gone over it with the `PROFILE_TEXT`
 * rules; clicks inside it go to `openLinkOutside`.
 */
import type { ReactElement } from "react";
import { openLinkOutside } from "../../utils/pages/openLinkOutside";
import { classNames } from "../../utils/screen/styled";
import { cleanHtml, PROFILE_TEXT } from "../../utils/texts/cleanHtml";
import { Html } from "../controls/Html";
import classes from "./ProfileText.module.css";

type ProfileTextProps = { profile?: string | null; className?: string };

/** What a person has written about themselves. */
export function ProfileText({ profile, className }: ProfileTextProps): ReactElement | null {
  // An empty text counts as none, so no empty box is drawn.
  if (!profile) return null;
  return (
    <Html
      className={classNames(classes.text, className)}
      message={cleanHtml(profile, [], PROFILE_TEXT)}
      onClick={openLinkOutside}
    />
  );
}
