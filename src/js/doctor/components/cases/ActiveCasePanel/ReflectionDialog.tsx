import { Button } from "antd";
import { type ReactElement, useEffect, useId, useState } from "react";
import { Dialog, FOCUS_FIRST } from "../../../../common/components/dialogs/Dialog";
import type { CaseRecord } from "../../../../common/records/cases/CaseRecord";
import { pauseInWriting } from "../../../../common/utils/session/lastPress";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { useUnsavedWork } from "../../../../common/utils/typing/useUnsavedWork";
import { CallListActions } from "../../../actions/CallListActions";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import classes from "./ActiveCasePanel.module.css";

type ReflectionDialogProps = {
  call: Persistent<CaseRecord>;
  /** Its call is what the page shows. */
  isShown: boolean;
  /** The referrer talks with a specialist, whatever the page shows. */
  isInTalk: boolean;
  isAside?: boolean;
  dispatch: Dispatch;
};

/**
 * What the referrer has learned from a call. A further call sets it aside, whomever that is about. It comes back once
 * nobody is writing about another patient.
 */
export function ReflectionDialog(props: ReflectionDialogProps): ReactElement | null {
  const { call, isShown, isInTalk, isAside, dispatch } = props;
  const id = call.get("id");
  const titleId = useId();
  const [record, setRecord] = useState("");
  const isWritten = record.trim() !== "";
  const isLeft = !isShown || isInTalk;
  const drop = (): void => {
    dispatch(LiveCallActions.Actions.Reflected(id));
  };
  const loss = "Your reflections have not been saved.";
  const close = useUnsavedWork(drop, isWritten && { name: `reflection ${id}`, loss, outlivesView: true });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever goes on with it may empty it, and begin anew
  useEffect(() => {
    if (isLeft && !isWritten) drop();
  }, [isLeft]);
  useEffect(() => {
    if (isInTalk) dispatch(LiveCallActions.Actions.SetReflectionAside());
    if (isInTalk || !isAside) return;
    let isCurrent = true;
    pauseInWriting().then(() => isCurrent && dispatch(LiveCallActions.Actions.Reflect(call)));
    return () => {
      isCurrent = false;
    };
  }, [isInTalk, isAside, call, dispatch]);

  if (isInTalk || isAside) return null;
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
      {!isShown && (
        <p>
          About your call for {call.getIn(["patient", "patientRecord", "fullName"])} (case {id})
        </p>
      )}
      <textarea
        rows={4}
        className={classes.record}
        placeholder="Start typing here"
        aria-labelledby={titleId}
        defaultValue={record}
        onChange={(event) => setRecord(event.target.value)}
        // Whoever comes back to it writes on.
        onFocus={({ target }) => target.setSelectionRange(target.value.length, target.value.length)}
        {...FOCUS_FIRST}
      />
    </Dialog>
  );
}
