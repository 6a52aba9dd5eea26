import { styled } from "../../utils/screen/styled";
import classes from "./PanelPair.module.css";

/** Panels side by side, where there is room. */
export const PanelPair = styled("div", classes.pair);
