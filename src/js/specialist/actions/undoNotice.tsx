import { Button } from "antd";
import type { ReactElement } from "react";
import { notify } from "../../common/actions/notify";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { Id } from "../../common/records/people/UserRecord";
import { http } from "../../common/utils/server/http";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { analytics } from "../../platform/analytics";
import { LiveCallActions, UNDO_TIME_PERIOD_SECS } from "./LiveCallActions";
import { sentText } from "./submitText";

/** The whole notice can be clicked; its button is there for the keyboard. */
function UndoNotification({ isErs }: { isErs: boolean }): ReactElement {
  if (isErs) return <div>{sentText(isErs)}</div>;
  return (
    <div>
      {sentText(isErs)}{" "}
      <Button type="link" size="small">
        Click here to undo.
      </Button>
    </div>
  );
}

type Context = Pick<HandlerContext, "dispatch">;

/**
 * Says that the report is on its way, and takes it back while it can. The service may have changed the outcome while its
 * specialist wrote: what the server has made of the report counts.
 */
export async function tellSent(context: Context, id: Id, isErs = false): Promise<void> {
  showUndoNotice(context, id, isErs);
  const { call } = await http.get<{ call?: CaseRecord }>("/consultation/call", { id }, { tellsRefusal: true });
  if (call && awaitsRelease(call) !== isErs) showUndoNotice(context, id, !isErs);
}

/** What is added to a case that was referred before waits for nobody. */
const awaitsRelease = ({ summaryQueued, ersStatus }: CaseRecord): boolean =>
  Boolean(summaryQueued && ersStatus && ersStatus !== "Submitted");

function showUndoNotice({ dispatch }: Context, id: Id, isErs: boolean): void {
  function undo(): void {
    dispatch(LiveCallActions.Actions.CancelSubmittedSummary({ id }));
    analytics().track("Cancel submitted Case", { caseId: id });
  }
  notify("success", <UndoNotification isErs={isErs} />, {
    key: `undo${id}`,
    words: sentText(isErs),
    corner: "bottomLeft",
    seconds: UNDO_TIME_PERIOD_SECS,
    onClick: isErs ? undefined : undo,
  });
}
