/*
 * Puts a function on the window that starts the service manager's page with its store, routes and
 * container; nothing starts before that call.
 */
import "../common/index";
import { startPage } from "../common/startPage";
import { BootstrapActions } from "./actions/BootstrapActions";
import { ServiceContainer } from "./containers/ServiceContainer";
import { routes } from "./routes";
import { store } from "./store";

window.ServiceApplication = () =>
  startPage({
    appId: "service",
    store,
    Container: ServiceContainer,
    BootstrapActions,
    routes,
    abilities: ["namedViews"],
  });
