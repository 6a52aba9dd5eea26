import "../common/index";
import { LoginApplication } from "./LoginApplication";
import { fetchRolePages } from "./utils/fetchRolePages";

window.LoginApplication = LoginApplication;
window.addEventListener("input", fetchRolePages, { once: true });
