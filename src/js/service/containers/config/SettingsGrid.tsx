import { styled } from "../../../common/utils/screen/styled";
import classes from "./SettingsGrid.module.css";

/** What a tab's settings stand in; its headings are `h3`. */
export const SettingsGrid = styled("div", classes.grid);
