/*
 * Puts a function on `window` that starts the administration page; importing the module alone does
 * not call it.
 */
import "../common/index";
import { startPage } from "../common/startPage";
import { BootstrapActions } from "./actions/BootstrapActions";
import { VornalixAdminContainer } from "./containers/VornalixAdminContainer";
import { store } from "./store";

window.AdministrationApplication = () =>
  startPage({ appId: "vornalixAdmin", store, Container: VornalixAdminContainer, BootstrapActions });
