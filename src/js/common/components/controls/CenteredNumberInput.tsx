import type { ComponentProps, ReactElement } from "react";
import classes from "./CenteredNumberInput.module.css";
import { MaskedInput } from "./MaskedInput";

/** For telephone numbers and the codes sent to them: wide digits in the groups of the mask. */
export function CenteredNumberInput(props: ComponentProps<typeof MaskedInput>): ReactElement {
  return <MaskedInput type="tel" {...props} className={classes.number} />;
}
