import { Button } from "antd";
import { type FormEvent, type ReactElement, type ReactNode, useId } from "react";
import { UserActions } from "../../../actions/UserActions";
import { trackEvent } from "../../../mixpanel";
import type { UserState } from "../../../reducers/user";
import { useStepBack } from "../../../utils/pages/useStepBack";
import type { Dispatch } from "../../../utils/store/buildActions";
import { Dialog } from "../../dialogs/Dialog";
import { DialogTitle } from "../../dialogs/DialogTitle";
import { PatientInfoInline } from "../PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "../PatientInfoHeader";
import classes from "./ImageRequest.module.css";

export type ImageRequest = NonNullable<UserState["imageRequest"]>;

type InvitationDialogProps = {
  title: string;
  request: ImageRequest;
  dispatch: Dispatch;
  canInvite: boolean;
  /** Gives false when nothing was sent. */
  onInvite: () => boolean;
  children: ReactNode;
};

/** The frame of both invitations: whom it goes to, and the form that says how. */
export function InvitationDialog({
  title,
  request,
  dispatch,
  canInvite,
  onInvite,
  children,
}: InvitationDialogProps): ReactElement {
  const formId = useId();
  const cancel = (): void => {
    dispatch(UserActions.Actions.CancelPatientImageRequest());
  };
  useStepBack(cancel);
  const submit = (event: FormEvent): void => {
    event.preventDefault();
    if (canInvite && onInvite()) trackEvent("Invite patient by SMS text");
  };
  return (
    <Dialog
      title={<DialogTitle onClose={cancel}>{title}</DialogTitle>}
      onDismiss={cancel}
      onlyByKey
      footer={
        <>
          <Button danger className={classes.answer} onClick={cancel}>
            Cancel
          </Button>
          <Button
            // Another button when it can be pressed: a press that has begun before must not send.
            key={String(canInvite)}
            type="primary"
            htmlType="submit"
            form={formId}
            className={classes.answer}
            disabled={!canInvite}
            // A number that is being typed stays on the screen as it is sent.
            onMouseDown={(event) => event.preventDefault()}
          >
            Invite
          </Button>
        </>
      }
    >
      <PatientInfoHeader>
        <PatientInfoInline compact patient={request.get("patient")} dispatch={dispatch} />
      </PatientInfoHeader>
      <form id={formId} className={classes.form} noValidate onSubmit={submit}>
        <h2 className="part-heading">Invite patient by SMS text.</h2>
        {children}
      </form>
    </Dialog>
  );
}
