import "../common/index";
import { connectStore } from "../common/immutable-store";
import { showPage } from "../common/showPage";
import { history } from "../common/utils/history";
import { PatientActions } from "./actions/PatientActions";
import { PatientApplication } from "./PatientApplication";
import { wayBack } from "./screens/wayBack";
import { linkCode, store } from "./store";

declare global {
  interface Window {
    PatientApplication?: () => void;
  }
}

window.PatientApplication = () => {
  const Root = connectStore(PatientApplication, store);
  showPage(<Root />);
  store.dispatch(PatientActions.Actions.FetchInteraction(linkCode));
  followPhonesBack();
};

function followPhonesBack(): void {
  let isArrival = true;
  history.listen((_location, kind) => {
    const back = kind === "POP" && !isArrival && wayBack(store.getState().get("patient"));
    isArrival = false;
    if (back) store.dispatch(back);
  });
}
