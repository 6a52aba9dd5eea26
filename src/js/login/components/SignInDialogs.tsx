/*
 * Shows the message, the question and the text prompt that the sign-in state asks for. Each is
 * open as long as its own field in the state is set, and closing it sets that field back to null.
 * Question and prompt also report to the callback that came with the field, even when they are
 * dismissed: the question then answers false, the prompt null.
 */
import { Button, Input } from "antd";
import { type FormEvent, type ReactElement, type ReactNode, useId, useState } from "react";
import { Dialog, FOCUS_FIRST } from "../../common/components/dialogs/Dialog";
import type { PanelProps, SignInConfirmation, SignInPrompt } from "../signInState";
import classes from "./SignInDialogs.module.css";

/** The page's own message, question and text prompt: it has no store for the application's. */
export function SignInDialogs({ state, update }: Pick<PanelProps, "state" | "update">): ReactElement {
  const { showAlert, showConfirmation, showPrompt } = state;
  return (
    <>
      {showAlert && <AlertDialog message={showAlert} onClose={() => update({ showAlert: null })} />}
      {showConfirmation && (
        <ConfirmationDialog {...showConfirmation} onClose={() => update({ showConfirmation: null })} />
      )}
      {showPrompt && <PromptDialog {...showPrompt} onClose={() => update({ showPrompt: null })} />}
    </>
  );
}

type Closable = { onClose: () => void };

function AlertDialog({ message, onClose }: Closable & { message: ReactNode }): ReactElement {
  return (
    <Dialog
      title="Vornalix"
      onDismiss={onClose}
      isNotice
      footer={
        <Button danger type="primary" className={classes.button} {...FOCUS_FIRST} onClick={onClose}>
          OK
        </Button>
      }
    >
      <p className="text-center">{message}</p>
    </Dialog>
  );
}

function ConfirmationDialog({ message, callback, onClose }: Closable & SignInConfirmation): ReactElement {
  // Both buttons and the dismissal end here, so the callback hears of each way out. It runs before
  // onClose: a callback that at once sets showConfirmation anew would lose it to the null that
  // follows, while another field such as showAlert survives.
  const answer = (accepted: boolean): void => {
    callback(accepted);
    onClose();
  };
  return (
    <Dialog
      title="Vornalix"
      onDismiss={() => answer(false)}
      footer={
        <>
          <Button danger className={classes.button} onClick={() => answer(false)}>
            No
          </Button>
          <Button type="primary" className={classes.button} {...FOCUS_FIRST} onClick={() => answer(true)}>
            Yes
          </Button>
        </>
      }
    >
      <p className="text-center">{message}</p>
    </Dialog>
  );
}

function PromptDialog({
  message,
  placeholder,
  defaultValue,
  callback,
  onClose,
}: Closable & SignInPrompt): ReactElement {
  // The OK button stands in the footer, outside the form element, and submits it only through this
  // shared id. The label finds its input by an id derived from it.
  const id = useId();
  // The default counts for the first render only, so a later one does not overwrite what was
  // typed.
  const [value, setValue] = useState(defaultValue);
  const answer = (text: string | null): void => {
    callback(text);
    onClose();
  };
  // Without preventDefault the browser would load the page anew. As the answer goes through a real
  // submit, Enter works too, and "required" stops an empty text before it gets here; null
  // therefore means cancelled.
  const submit = (event: FormEvent): void => {
    event.preventDefault();
    answer(value);
  };
  return (
    <Dialog
      title="Vornalix"
      onDismiss={() => answer(null)}
      footer={
        <>
          <Button danger className={classes.button} onClick={() => answer(null)}>
            Cancel
          </Button>
          <Button type="primary" htmlType="submit" form={id} className={classes.button}>
            OK
          </Button>
        </>
      }
    >
      <form id={id} className={classes.prompt} onSubmit={submit}>
        <label htmlFor={`${id}value`}>
          <b>{message}</b>
        </label>
        <Input
          id={`${id}value`}
          size="large"
          required
          autoComplete="username"
          {...FOCUS_FIRST}
          placeholder={placeholder}
          value={value}
          onChange={(event) => setValue(event.target.value)}
        />
      </form>
    </Dialog>
  );
}
