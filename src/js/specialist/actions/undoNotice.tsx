import { Button } from "antd";
import type { ReactElement } from "react";
import { notify } from "../../common/actions/notify";
import type { Id } from "../../common/records/people/UserRecord";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { analytics } from "../../platform/analytics";
import { LiveCallActions, UNDO_TIME_PERIOD_SECS } from "./LiveCallActions";

/** The whole notice can be clicked; its button is there for the keyboard. */
function UndoNotification({ isErs }: { isErs: boolean }): ReactElement {
  if (isErs) return <div>Case sent to eRS outbox</div>;
  return (
    <div>
      Report sent!{" "}
      <Button type="link" size="small">
        Click here to undo.
      </Button>
    </div>
  );
}

/** Says that the report is on its way, and takes it back while it can. */
export function showUndoNotice({ dispatch }: Pick<HandlerContext, "dispatch">, id: Id, isErs = false): void {
  function undo(): void {
    dispatch(LiveCallActions.Actions.CancelSubmittedSummary({ id }));
    analytics().track("Cancel submitted Case", { caseId: id });
  }
  notify("success", <UndoNotification isErs={isErs} />, {
    key: `undo${id}`,
    corner: "topRight",
    seconds: UNDO_TIME_PERIOD_SECS,
    onClick: isErs ? undefined : undo,
  });
}
