import { styled } from "../../utils/screen/styled";
import classes from "./ActionButtonGroup.module.css";

/** Holds the buttons of a row. */
export const ActionButtonGroup = styled("span", classes.group);
