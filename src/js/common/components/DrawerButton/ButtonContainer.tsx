import { styled } from "../../utils/screen/styled";
import classes from "./ButtonContainer.module.css";

/** Holds one circular button; a file input beside it can't be seen. */
export const ButtonContainer = styled("span", classes.container);
