import "../common/index";
import { showContainer } from "../common/showContainer";
import { history } from "../common/utils/pages/history";
import { askBeforeLeaving } from "../common/utils/pages/historyEntries";
import { holdWork } from "../common/utils/typing/unsavedWork";
import { PatientActions } from "./actions/PatientActions";
import { PatientApplication } from "./PatientApplication";
import { hasUnsentAnswers } from "./reducers/questions";
import { wayBack } from "./screens/wayBack";
import { linkCode, store } from "./store";

declare global {
  interface Window {
    PatientApplication?: () => void;
  }
}

window.PatientApplication = () => {
  showContainer(PatientApplication, store);
  store.dispatch(PatientActions.Actions.FetchInteraction(linkCode));
  askBeforeLeaving();
  followPhonesBack();
  holdWork(() => {
    const isUnsent = hasUnsentAnswers(store.getState().get("patient"));
    return isUnsent ? [{ name: `link ${linkCode}`, loss: "Your answers have not been sent.", outlivesView: true }] : [];
  });
};

/** Only Continue leads on, as it looks at the answer first: the browser's Forward leaves the page as it is. */
function followPhonesBack(): void {
  const entries: string[] = [];
  let current = -1;
  history.listen(({ path }, kind) => {
    if (kind === "PUSH") {
      current += 1;
      entries.splice(current, entries.length, path);
      return;
    }
    // The first one, or one from before the page was loaded again.
    if (!entries.includes(path)) {
      entries.unshift(path);
      current += 1;
    }
    const index = entries.indexOf(path);
    const back = index < current && wayBack(store.getState().get("patient"));
    current = index;
    if (back) store.dispatch(back);
  });
}
