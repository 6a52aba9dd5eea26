/*
 * Assembles the whole practice page: the header and the overlays go into the frame, and
 * OrganisationView gets the table of views to choose from. Store and dispatch are handed down
 * unchanged, so the parts share one state and report back through actions.
 */
import type { ReactElement } from "react";
import { PageFrame } from "../../common/components/frame/PageFrame";
import { OrganisationView } from "../../common/components/people/OrganisationView";
import type { StoreProps } from "../../common/immutable-store";
import { connectionShown } from "../../common/utils/server/connectionShown";
import { BootstrapActions } from "../actions/BootstrapActions";
import type { PracticePageState } from "../store";
import { maySee } from "../utils/practiceViews";
import { Header } from "./Header";
import { Overlays } from "./Overlays";
import { views } from "./views";

/** The page of those who look after a practice: header, the open view and every dialog. */
export function PracticeContainer({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  const props = { store, dispatch };
  const [ui, user] = [store.get("ui"), store.get("user")];
  // The selected practice goes to both the header and the view, so the two show the same record
  // within a render.
  const practice = store.get("practice").get("selected");
  // The check for a view joins the practice that OrganisationView hands over with the user's own
  // isSecretary. A retry dispatches CatchUp and not a fetch of the practice alone.
  return (
    <PageFrame
      {...props}
      header={
        <Header
          user={user}
          practice={practice}
          shownView={ui.get("view")}
          connected={connectionShown(ui, null)}
          dispatch={dispatch}
        />
      }
      overlays={<Overlays {...props} />}
    >
      <OrganisationView
        {...props}
        views={views}
        what="practice"
        id={user.get("currentManagingPracticeId")}
        organisation={practice}
        maySee={(shown, view) => maySee({ practice: shown, isSecretary: user.get("isSecretary") }, view)}
        onRetry={() => dispatch(BootstrapActions.Actions.CatchUp())}
      />
    </PageFrame>
  );
}
