/*
 * Draws the prompt for unrated cases from what the store holds under "missingOutcomesPrompt", and
 * nothing while that is hidden or a call is live. Turning a page, rating a case and reading a
 * report are all dispatched. After a rating or a report the same page is fetched again through
 * reload, provided the prompt is still shown.
 */
import { Button } from "antd";
import { List } from "immutable";
import type { ReactElement } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { StoreProps } from "../../../common/immutable-store";
import type { Id } from "../../../common/records/people/UserRecord";
import { loadOf } from "../../../common/reducers/loads";
import { useSteadyProps } from "../../../common/utils/screen/useSteadyProps";
import { MessageListActions } from "../../actions/MessageListActions";
import type { DoctorState } from "../../store";
import { CallList } from "../CallList";
import classes from "./MissingOutcomeCasesModal.module.css";

const { CancelPromptForCaseOutcomes, PromptingForCaseOutcomes, RateCase, ReadReport } = MessageListActions.Actions;

/**
 * Pages start at multiples of this: 0, 5, 10.
 */
const PAGE = 5;
/** By then the server knows that the report was read. */
const RELOAD_DELAY = 1000;

/** Greets the referrer with the cases that still wait for their word. */
export function MissingOutcomeCasesModal({ store, dispatch }: StoreProps<DoctorState>): ReactElement | null {
  const prompt = store.get("messageList").get("missingOutcomesPrompt");
  const isShown = prompt.get("show");
  // No offset in the store counts as the first page.
  const offset = prompt.get("offset") ?? 0;

  const fetchAtOffset = (start: number): void => {
    dispatch(PromptingForCaseOutcomes(start));
  };
  // A prompt that was closed in the meantime stays closed.
  const { reload } = useSteadyProps({
    // The delayed call in readReport outlives the render that started it, so reload has to go by
    // the latest isShown and offset. The hook also has to run before the early return below, as
    // React needs the same hooks on every render.
    reload: () => {
      if (isShown) fetchAtOffset(offset);
    },
  });
  // It must not cover a call.
  if (!isShown || store.get("livecall").get("call")) return null;

  const close = (): void => {
    dispatch(CancelPromptForCaseOutcomes());
  };
  const rate = (id: Id, rating: number): Promise<boolean> => dispatch(RateCase({ id, rating, callback: reload }));
  // Marking the report comes first and the list follows after the delay; read at once, it could
  // still show the report as unread.
  const readReport = (call: CaseRow): void => {
    dispatch(ReadReport(call));
    setTimeout(reload, RELOAD_DELAY);
  };

  return (
    <Dialog
      className={classes.prompt}
      title={<DialogTitle onClose={close}>Welcome back to Vornalix</DialogTitle>}
      onDismiss={close}
      footer={
        <Button type="primary" danger onClick={close}>
          Close
        </Button>
      }
    >
      <p className="text-center">Please rate each of the cases listed below</p>
      <CallList
        isMissingOutcome
        mode="messages"
        load={loadOf(store, "missingOutcomes")}
        items={prompt.get("cases") ?? List()}
        offset={offset}
        max={PAGE}
        count={prompt.get("count") ?? 0}
        user={store.get("user")}
        dispatch={dispatch}
        onFetchAtOffset={fetchAtOffset}
        onRateCase={rate}
        onReadReport={readReport}
      />
    </Dialog>
  );
}
