/*
 * Puts a question between a button and its action, by filling the panel of a popover button with
 * No and Yes. No only closes the panel; Yes closes it and then confirms.
 */
import { Button } from "antd";
import type { ComponentProps, ReactElement } from "react";
import { PopoverButton } from "./PopoverButton";
import classes from "./QuestionButton.module.css";

type QuestionButtonProps = Omit<ComponentProps<typeof PopoverButton>, "panel"> & {
  question: string;
  onConfirm: () => void;
};

/** Asks right beside itself, for what is done in a long list. */
export function QuestionButton({ question, onConfirm, ...button }: QuestionButtonProps): ReactElement {
  const panel = (close: () => void): ReactElement => {
    const confirm = (): void => {
      // Closing focuses the button, so it comes first: a focus that onConfirm sets is not taken
      // back.
      close();
      onConfirm();
    };
    return (
      <>
        <p>{question}</p>
        <div className={classes.answers}>
          <Button size="small" onClick={close}>
            No
          </Button>
          <Button size="small" type="primary" onClick={confirm}>
            Yes
          </Button>
        </div>
      </>
    );
  };
  return <PopoverButton {...button} panel={panel} />;
}
