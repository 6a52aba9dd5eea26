/*
 * Lays out the group's page from the store: the header, the view inside the frame, and the
 * configuration dialog over it. The store decides what is seen. The fetched record in `selected`
 * is handed to the view, and a draft in `config` brings up the dialog, which goes again once
 * cancelling empties the draft.
 */
import type { ReactElement } from "react";
import { AccountHeader } from "../../common/components/frame/AccountHeader";
import { PageFrame } from "../../common/components/frame/PageFrame";
import type { Views } from "../../common/components/frame/ShownView";
import { OrganisationView } from "../../common/components/people/OrganisationView";
import type { StoreProps } from "../../common/immutable-store";
import { later } from "../../common/utils/pages/later";
import { connectionShown } from "../../common/utils/server/connectionShown";
import { CcgActions } from "../actions/CcgActions";
import type { CcgPageState } from "../store";
import { CCG_LOAD } from "../utils/managedCcg";
import { CcgDashboard } from "./CcgDashboard";

/**
 * The dynamic import lets the dialog's code load apart from the page's own.
 */
const CcgConfigurationModal = later(async () => (await import("./CcgConfigurationModal")).CcgConfigurationModal);

const views: Views<CcgPageState> = { dashboard: CcgDashboard };

/** The page of those who look after a commissioning group. */
export function CcgContainer({ store, dispatch }: StoreProps<CcgPageState>): ReactElement {
  const [ui, user] = [store.get("ui"), store.get("user")];
  const ccg = store.get("ccg").get("selected");
  // Whatever the draft contains, it counts as long as it isn't null. The dialog needs `ccg` as
  // well, since its title and its comparison read that record.
  const isConfiguring = store.get("ccg").get("config") !== null;
  return (
    <PageFrame
      store={store}
      dispatch={dispatch}
      header={
        <AccountHeader user={user} appId="ccg" connected={connectionShown(ui, null)} simpleMode dispatch={dispatch} />
      }
      overlays={ccg && isConfiguring && <CcgConfigurationModal store={store} ccg={ccg} dispatch={dispatch} />}
    >
      <OrganisationView
        store={store}
        dispatch={dispatch}
        views={views}
        what={CCG_LOAD}
        id={user.get("currentManagingCcgId")}
        organisation={ccg}
        maySee={(shown) => shown.get("canRead") === true}
        onRetry={() => dispatch(CcgActions.Actions.FetchCcg())}
      />
    </PageFrame>
  );
}
