/*
 * Loads fonts, icons and style sheets, later sheets winning ties, then sets the colour variables
 * on the root element.
 */
import "@fontsource/open-sans/400.css";
import "@fontsource/open-sans/600.css";
import "@fontsource/open-sans/700.css";
import "font-awesome/css/font-awesome.css";
import "material-icons/iconfont/filled.css";
import "./base.css";
import "./modern.css";
import "./caseLists.css";
import "./mobile.css";
import { publishColours } from "./theme";

publishColours(document.documentElement);
