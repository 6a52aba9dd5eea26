import { styled } from "../../../common/utils/screen/styled";
import classes from "./ListBar.module.css";

/** The filters of a list, on the line that the breadcrumb begins. */
export const ListBar = styled("div", classes.bar);
