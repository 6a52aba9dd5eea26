/*
 * The dialog in which the user ticks who uses the open form for one purpose. It takes the usages
 * as they were at opening and hands them to `useFormUses`, which gives back the current ones and
 * the function that changes them. A service gets the full tree in `ServiceUses`, while a practice
 * gets a single box. Each tick is sent at once, so there is no save button, and closing just
 * clears the usages in the store.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { FieldGroup } from "../../../common/components/controls/FieldGroup";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import type { FormUsages, ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { FormEntity } from "../../utils/formUsages";
import { FORM_TYPE_LABELS } from "./formPurposes";
import classes from "./ReferralFormUsagesModal.module.css";
import { ServiceUses } from "./ServiceUses";
import { useFormUses } from "./useFormUses";

const { UsingReferralForm } = ReferralFormActions.Actions;

type ReferralFormUsagesModalProps = FormEntity & {
  /** For one purpose, as they were when the dialog was opened. */
  usages: Persistent<FormUsages>;
  form: Persistent<ReferralForm>;
  /**
   * While true, the button in the footer is disabled and asks the user to wait.
   */
  busy: boolean;
  dispatch: Dispatch;
};

/** Where the user says who uses the open form for one purpose. */
export function ReferralFormUsagesModal(props: ReferralFormUsagesModalProps): ReactElement {
  // What is left over in `owner` keeps `entityType` and `entity` together, so testing the first
  // narrows the type of the second further down.
  const { usages: opened, form, busy, dispatch, ...owner } = props;
  const { usages, change } = useFormUses(opened, form.get("id"), dispatch);
  // Usages without a type count as those of the referral form. `useFormUses` falls back to the
  // same value, so the title and the request agree.
  const formType = opened.get("formType") ?? "inputForm";
  // Null stands for no usages being edited. The `void` drops the result of `dispatch`, as the
  // handlers expect none.
  const close = (): void => void dispatch(UsingReferralForm(null));

  // For `inputForm` this gives "service / pathway / triage hubs"; `trim` takes off the space at
  // the end of the template.
  const places =
    owner.entityType === "practice"
      ? "practice"
      : `service / pathway ${formType === "questionnaireForm" ? "" : "/ triage hubs "}`.trim();
  return (
    <Dialog
      top
      className={classes.dialog}
      title={
        <DialogTitle onClose={close}>
          Select {places} to use this form as {FORM_TYPE_LABELS[formType]}
        </DialogTitle>
      }
      onDismiss={close}
      footer={
        <Button type="primary" className={classes.close} disabled={busy} onClick={close}>
          {busy ? "Please wait..." : "Close"}
        </Button>
      }
    >
      <div className={classes.parts}>
        {owner.entityType === "service" ? (
          <ServiceUses service={owner.entity} formType={formType} usages={usages} change={change} dispatch={dispatch} />
        ) : (
          <FieldGroup label="Practice">
            <Checkbox
              checked={Boolean(usages.get("usedByPractice"))}
              onChange={({ target }) =>
                change({
                  user: { practiceId: owner.entity.get("id") },
                  use: target.checked,
                  apply: (former) => former.set("usedByPractice", target.checked),
                  done: "Practice updated",
                })
              }
            >
              {owner.entity.get("name")}
            </Checkbox>
          </FieldGroup>
        )}
      </div>
    </Dialog>
  );
}
