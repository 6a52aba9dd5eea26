import { Button, type ButtonProps } from "antd";
import type { ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./PrimaryButton.module.css";

/** The large button of a stand-alone page; `confirmation` is for what the user agrees to. */
export function PrimaryButton({
  confirmation = false,
  className,
  ...attributes
}: ButtonProps & { confirmation?: boolean }): ReactElement {
  return (
    <Button
      type="primary"
      {...attributes}
      className={classNames(classes.button, confirmation && classes.confirmation, className)}
    />
  );
}
