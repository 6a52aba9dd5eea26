import type { ReactElement } from "react";
import { classNames } from "../../utils/screen/styled";

/** An icon beside words that say the same, so it is there for the eye alone. */
export function MaterialIcon({ name, className }: { name: string; className?: string }): ReactElement {
  return (
    <i className={classNames("material-icons", className)} aria-hidden="true">
      {name}
    </i>
  );
}
