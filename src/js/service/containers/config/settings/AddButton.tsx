import { Button, type ButtonProps } from "antd";
import type { ReactElement } from "react";

type AddButtonProps = Pick<ButtonProps, "type" | "title" | "disabled" | "onClick"> & { "aria-label": string };

/** Ends the row that adds to a list, and does what Enter does in its fields. */
export function AddButton(props: AddButtonProps): ReactElement {
  return <Button {...props} icon={<i className="fa fa-plus" aria-hidden="true" />} />;
}
