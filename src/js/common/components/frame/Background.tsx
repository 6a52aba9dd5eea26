import { styled } from "../../utils/screen/styled";
import classes from "./Background.module.css";

/** The picture behind a stand-alone page; it stays in place when the page scrolls. */
export const Background = styled("div", classes.background);
