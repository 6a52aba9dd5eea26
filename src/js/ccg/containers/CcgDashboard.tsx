import { Button } from "antd";
import type { ReactElement } from "react";
import { ManagerGrid, OrganisationName } from "../../common/components/frame/AdminComponents";
import type { StoreProps } from "../../common/immutable-store";
import { CcgActions } from "../actions/CcgActions";
import { isConfigurable } from "../reducers/ccg";
import type { CcgPageState } from "../store";
import classes from "./CcgDashboard.module.css";

const { ConfigureCcg, FetchCcg } = CcgActions.Actions;

/** The group that is managed, with the way to what it decides. */
export function CcgDashboard({ store, dispatch }: StoreProps<CcgPageState>): ReactElement {
  // Another manager may have saved something since the page was opened, and would lose it.
  const configure = (): unknown => dispatch(FetchCcg(() => dispatch(ConfigureCcg())));
  const ccg = store.get("ccg").get("selected");
  return (
    <ManagerGrid className={classes.dashboard}>
      <OrganisationName>{ccg?.get("name")}</OrganisationName>
      {ccg && isConfigurable(ccg) && (
        <Button type="primary" icon={<i className="fa fa-cog" aria-hidden="true" />} onClick={configure}>
          Configure
        </Button>
      )}
    </ManagerGrid>
  );
}
