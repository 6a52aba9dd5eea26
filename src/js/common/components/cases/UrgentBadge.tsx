import { styled } from "../../utils/screen/styled";
import classes from "./UrgentBadge.module.css";

/** Marks a case that cannot wait. */
export const UrgentBadge = styled("span", classes.urgent);
