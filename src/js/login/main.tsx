import "../common/index";
import { LoginApplication } from "./LoginApplication";

window.LoginApplication = LoginApplication;
