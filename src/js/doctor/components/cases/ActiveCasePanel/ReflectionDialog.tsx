import { Button } from "antd";
import { type ReactElement, useId, useState } from "react";
import { Dialog, FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { useUnsavedWork } from "../../../../common/utils/typing/useUnsavedWork";
import { CallListActions } from "../../../actions/CallListActions";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import classes from "./ActiveCasePanel.module.css";

/** What the referrer has learned from a call. Another one may take the screen while they write. */
export function ReflectionDialog({ id, dispatch }: { id: Id; dispatch: Dispatch }): ReactElement {
  const titleId = useId();
  const [record, setRecord] = useState("");
  const isWritten = record.trim() !== "";
  const close = useUnsavedWork(
    () => dispatch(LiveCallActions.Actions.Reflect(null)),
    isWritten && { name: `reflection ${id}`, loss: "Your reflections have not been saved." },
  );
  return (
    <Dialog
      title={<span id={titleId}>Please Record Your Reflections / Learning Below</span>}
      onDismiss={close}
      footer={
        <>
          <Button danger onClick={close}>
            Cancel
          </Button>
          <Button
            type="primary"
            disabled={!isWritten}
            onClick={() => dispatch(CallListActions.Actions.SubmitRecord({ id, record }))}
          >
            Save
          </Button>
        </>
      }
    >
      <textarea
        rows={4}
        className={classes.record}
        placeholder="Start typing here"
        aria-labelledby={titleId}
        onChange={(event) => setRecord(event.target.value)}
        {...FOCUS_FIRST}
      />
    </Dialog>
  );
}
