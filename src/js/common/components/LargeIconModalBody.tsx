import { styled } from "../utils/screen/styled";
import classes from "./LargeIconModalBody.module.css";

/** A dialog's body under one large icon, with small lines of help. */
export const LargeIconModalBody = styled("div", classes.body);
