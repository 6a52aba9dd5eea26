/*
 * Edits a list of e-mail addresses, one box to each, with a link that adds a blank one. The list
 * belongs to the parent: each change hands up a new array and leaves the given one alone.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { RowButton } from "../../../common/components/controls/RowButton";
import { leaveFocusTo } from "../../../common/utils/screen/leaveFocusTo";
import { TrimmedBox } from "../TrimmedBox";
import classes from "./ReportConfig.module.css";
import { hasEmailError } from "./reportRules";

/**
 * The element with this attribute also has tabIndex -1, which lets a script focus it while the Tab
 * key passes it by.
 */
const leaveFocusToRecipients = leaveFocusTo("[data-recipients]");

type RecipientsProps = { emails: string[]; onChange: (emails: string[]) => void };

/** To whom a report is sent by e-mail. */
export function Recipients({ emails, onChange }: RecipientsProps): ReactElement {
  // Addresses are told apart by place, not by text, since two may be equal or both blank.
  const change = (place: number, text: string): void =>
    onChange(emails.map((email, index) => (index === place ? text : email)));
  // Later addresses move up: without the first of two, the second becomes number 1. The button for
  // this is drawn only while there are several, so removing never empties the list.
  const remove = (place: number): void => onChange(emails.filter((_email, index) => index !== place));
  return (
    <div className={classes.fields} data-recipients tabIndex={-1}>
      {emails.map((email, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a field that was left holds no state of its own
        <div key={place} className={classes.recipient}>
          <TrimmedBox
            aria-label={`Email address ${place + 1}`}
            inputMode="email"
            placeholder="Enter email address"
            className={classes.email}
            status={hasEmailError(email) ? "error" : undefined}
            value={email}
            onChange={(text) => change(place, text)}
          />
          {emails.length > 1 && (
            <span ref={leaveFocusToRecipients}>
              <RowButton title={`Remove email address ${place + 1}`} glyph="trash" onClick={() => remove(place)} />
            </span>
          )}
        </div>
      ))}
      <Button type="link" className={classes.add} onClick={() => onChange([...emails, ""])}>
        Add Email
      </Button>
    </div>
  );
}
