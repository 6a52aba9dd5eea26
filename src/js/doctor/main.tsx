/*
 * Puts a start function for the doctor page on window, so that nothing starts until the page calls
 * it. The store, container and routes are handed to the common startPage.
 */
import "../common/index";
import { updateRegisterPractice } from "../common/mixpanel";
import { startPage } from "../common/startPage";
import { currentPractice } from "../common/utils/session/currentOrganisation";
import { BootstrapActions } from "./actions/BootstrapActions";
import { DoctorContainer } from "./containers/DoctorContainer";
import { routes } from "./routes";
import { store } from "./store";

window.DoctorApplication = () =>
  startPage({
    appId: "doctor",
    store,
    Container: DoctorContainer,
    BootstrapActions,
    routes,
    abilities: ["ownCases"],
    // Reads the practice from the state it is given, not from the imported store.
    prepare: (state) => updateRegisterPractice(currentPractice(state.get("user"))),
  });
