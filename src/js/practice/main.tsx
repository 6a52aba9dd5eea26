/*
 * Puts a start function on window, which hands the store, container and routes to startPage only
 * when something calls it.
 */
import "../common/index";
import { startPage } from "../common/startPage";
import { BootstrapActions } from "./actions/BootstrapActions";
import { PracticeContainer } from "./containers/PracticeContainer";
import { routes } from "./routes";
import { store } from "./store";

window.PracticeApplication = () =>
  startPage({
    appId: "practice",
    store,
    Container: PracticeContainer,
    BootstrapActions,
    routes,
    abilities: ["namedViews"],
  });
