/*
 * Puts a discard button beside a submit button. Saving runs through the submit handler of the
 * surrounding form; discarding only calls onDiscard.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import classes from "./FormButtons.module.css";

/** For a form over a stored record. */
export function FormButtons({ onDiscard }: { onDiscard: () => void }): ReactElement {
  return (
    <div className={classes.buttons}>
      <Button onClick={onDiscard}>Discard changes</Button>
      <Button type="primary" htmlType="submit">
        Save changes
      </Button>
    </div>
  );
}
