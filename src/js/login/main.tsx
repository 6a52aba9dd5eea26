/*
 * Hands the page its sign-in application and starts fetching later screens at the first input.
 */
import "../common/index";
import { LoginApplication } from "./LoginApplication";
import { fetchNextScreens } from "./utils/fetchNextScreens";

window.LoginApplication = LoginApplication;
window.addEventListener("input", fetchNextScreens, { once: true });
