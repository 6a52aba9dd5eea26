import { styled } from "../../utils/screen/styled";
import classes from "./ModalBackground.module.css";

/** The white panel of a stand-alone page. */
export const ModalBackground = styled("div", classes.panel);

/** The same panel for registration pages: labels have lines of their own. */
export const RegistrationModalBackground = styled("div", `${classes.panel} ${classes.registration}`);
