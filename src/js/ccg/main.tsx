/*
 * Puts a function on `window` that starts the group's page, with its store and routes, once it is
 * called.
 */
import "../common/index";
import { startPage } from "../common/startPage";
import { BootstrapActions } from "./actions/BootstrapActions";
import { CcgContainer } from "./containers/CcgContainer";
import { routes } from "./routes";
import { store } from "./store";

window.CommissioningApplication = () =>
  startPage({ appId: "ccg", store, Container: CcgContainer, BootstrapActions, routes });
