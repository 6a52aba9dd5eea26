import type { ReactElement } from "react";
import { Loaded } from "../../common/components/Loaded";
import { PageFrame } from "../../common/components/PageFrame";
import { ShownView } from "../../common/components/ShownView";
import type { StoreProps } from "../../common/immutable-store";
import { loadOf } from "../../common/reducers/loads";
import { connectionShown } from "../../common/utils/connectionShown";
import { BootstrapActions } from "../actions/BootstrapActions";
import type { PracticePageState } from "../store";
import { maySee } from "../utils/practiceViews";
import { Header } from "./Header";
import { Overlays } from "./Overlays";
import { views } from "./views";

/** The page of those who look after a practice: header, the open view and every dialog. */
export function PracticeContainer({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  const props = { store, dispatch };
  const ui = store.get("ui");
  return (
    <PageFrame
      {...props}
      header={
        <Header
          user={store.get("user")}
          practice={store.get("practice").get("selected")}
          shownView={ui.get("view")}
          connected={connectionShown(ui, null)}
          dispatch={dispatch}
        />
      }
      overlays={<Overlays {...props} />}
    >
      <OpenView {...props} />
    </PageFrame>
  );
}

/** For whom the practice allows it. */
function OpenView(props: StoreProps<PracticePageState>): ReactElement | null {
  const { store, dispatch } = props;
  const user = store.get("user");
  const practice = store.get("practice").get("selected");
  const view = store.get("ui").get("view");
  if (!practice) {
    // Without a practice there is nothing to wait for: its user is asked to choose one.
    if (!user.get("currentManagingPracticeId")) return null;
    // With what the view shows beside it, which has not been asked for either.
    const retry = (): unknown => dispatch(BootstrapActions.Actions.CatchUp());
    return <Loaded load={loadOf(store, "practice")} what="practice" onRetry={retry} />;
  }
  const isAllowed = view && maySee({ practice, isSecretary: user.get("isSecretary") }, view);
  return isAllowed ? <ShownView views={views} {...props} /> : null;
}
