import { Button } from "antd";
import { type ReactElement, useEffect } from "react";
import { confirmed } from "../../common/actions/confirmed";
import { DashboardPanel } from "../../common/components/DashboardPanel";
import { DeleteCaseRequestPanel } from "../../common/components/DeleteCaseRequestPanel";
import type { StoreProps } from "../../common/immutable-store";
import type { Id } from "../../common/records/UserRecord";
import { loadOf } from "../../common/reducers/loads";
import { PracticeActions } from "../actions/PracticeActions";
import type { PracticePageState } from "../store";

const { CancelRequest, FetchPracticeDeleteRequest, RequestDeleteCase } = PracticeActions.Actions;

/** Cases that the practice wants to have deleted. */
export function PracticeManagerDeleteRequest({ store, dispatch }: StoreProps<PracticePageState>): ReactElement {
  useEffect(() => {
    dispatch(FetchPracticeDeleteRequest(0));
  }, [dispatch]);

  async function takeBack(id: Id): Promise<void> {
    const message = "Are you sure you want to cancel request?";
    if (await confirmed({ dispatch }, { message, okLabel: "OK", okStyle: "danger", hideCancel: true }))
      dispatch(CancelRequest(id));
  }
  return (
    <DashboardPanel
      title="Delete request"
      collapsible
      titleButtons={
        <Button
          size="small"
          icon={<i className="fa fa-paper-plane" aria-hidden="true" />}
          onClick={() => dispatch(RequestDeleteCase(true))}
        >
          Request delete case
        </Button>
      }
    >
      <DeleteCaseRequestPanel
        requests={store.get("practice").get("requests")}
        load={loadOf(store, "deletionRequests")}
        onFetch={(offset) => dispatch(FetchPracticeDeleteRequest(offset))}
        onCancel={takeBack}
      />
    </DashboardPanel>
  );
}
