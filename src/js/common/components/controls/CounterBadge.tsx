import { styled } from "../../utils/screen/styled";
import classes from "./CounterBadge.module.css";

/** A count at the top of the button that it stands in. */
export const CounterBadge = styled("span", classes.badge);
