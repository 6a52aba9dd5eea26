import { styled } from "../../../common/utils/screen/styled";
import classes from "./CaseID.module.css";

/** The strip at the top of a dialog that says which case it is about. */
export const CaseID = styled("div", classes.strip);
