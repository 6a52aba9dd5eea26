import { styled } from "../../common/utils/styled";
import classes from "./UrgentBadge.module.css";

/** Marks a case that cannot wait. */
export const UrgentBadge = styled("span", classes.urgent);
