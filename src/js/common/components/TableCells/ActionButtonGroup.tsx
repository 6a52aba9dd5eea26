import { styled } from "../../utils/styled";
import classes from "./ActionButtonGroup.module.css";

/** Holds the buttons of a row. */
export const ActionButtonGroup = styled("span", classes.group);
