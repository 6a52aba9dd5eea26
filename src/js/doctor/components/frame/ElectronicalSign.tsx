/*
 * Asks the user to type their own name and calls `onSubmit` once it matches. One comparison, made
 * anew with each key, steers the Done button, its tooltip and the guard in the submit handler, so
 * they can't disagree. The dialog doesn't close itself after signing; that is up to the parent.
 */
import { Button, Input } from "antd";
import { type FormEvent, type ReactElement, type ReactNode, useId, useState } from "react";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { Dialog, FOCUS_FIRST } from "../../../common/components/dialogs/Dialog";
import { plainLetters } from "../../../common/utils/texts/searchText";
import classes from "./ElectronicalSign.module.css";

type ElectronicalSignProps = {
  /** The name that the user must type. */
  electronicalSign: string;
  /**
   * Null or empty falls back to the standard request, unless there are children.
   */
  message?: string | null;
  /** In place of the message. */
  children?: ReactNode;
  onSubmit: () => void;
  /**
   * Called by the Cancel button and when the dialog is dismissed.
   */
  onHidden: () => void;
};

/** The user signs with their own name. */
export function ElectronicalSign({
  electronicalSign,
  message,
  children,
  onSubmit,
  onHidden,
}: ElectronicalSignProps): ReactElement {
  // Done stands in the footer, outside the form, and is tied to it by this id. Without it neither
  // the button nor Enter would submit as they do now.
  const formId = useId();
  const [typed, setTyped] = useState("");
  // Both names are reduced in the same way, so "AMELIA O’HART" signs for "Amélia O'Hart". The test
  // for "" keeps an untouched field from matching an empty name.
  const signed = typed !== "" && plainLetters(typed) === plainLetters(electronicalSign);

  const submit = (event: FormEvent): void => {
    // Keeps the browser from sending the form itself, which would reload the page.
    event.preventDefault();
    if (signed) onSubmit();
  };

  return (
    <Dialog
      title={children || message || "Electronically Sign Box request to enter your name below to confirm."}
      onDismiss={onHidden}
      footer={
        <>
          <Button danger type="primary" className={classes.action} onClick={onHidden}>
            Cancel
          </Button>
          <CustomTooltip title={signed ? "" : "Your input does not match your name"}>
            <Button type="primary" htmlType="submit" form={formId} className={classes.action} disabled={!signed}>
              Done
            </Button>
          </CustomTooltip>
        </>
      }
    >
      <form id={formId} onSubmit={submit}>
        <Input
          size="large"
          {...FOCUS_FIRST}
          autoComplete="off"
          aria-label="Your first and last name"
          placeholder="Please input your first and last name"
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
        />
      </form>
    </Dialog>
  );
}
