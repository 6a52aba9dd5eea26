import { Button, type ButtonProps } from "antd";
import { type ReactElement, useLayoutEffect, useRef } from "react";

type AddButtonProps = Pick<ButtonProps, "type" | "title" | "disabled" | "onClick"> & { "aria-label": string };

/** Ends the row that adds to a list, and does what Enter does in its fields. */
export function AddButton(props: AddButtonProps): ReactElement {
  const { disabled } = props;
  const button = useRef<HTMLButtonElement>(null);

  // Nothing is left to add: the focus, which it would lose, goes back to where the next one begins.
  useLayoutEffect(() => {
    if (!disabled || document.activeElement !== button.current) return;
    button.current?.parentElement?.querySelector<HTMLElement>("input, select")?.focus();
  }, [disabled]);

  return <Button {...props} ref={button} icon={<i className="fa fa-plus" aria-hidden="true" />} />;
}
