/*
 * Warns that the report form has changed, then lets the specialist compare the two forms before
 * the change is confirmed. One flag, showViewChanges, separates the two steps: it sets the
 * dialog's size, its content and what the footer button does. The old and the new form each go
 * through FormSample, which turns a form into a grid that can be looked at but not filled in.
 * Answers that the new form cannot take are listed above the comparison, so that they can be
 * copied while the dialog is still open.
 */
import { Button, Tabs } from "antd";
import { type ReactElement, useMemo, useState } from "react";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../common/components/dialogs/DialogTitle";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { ReferralFormGrid } from "../../../common/components/ReferralFormGrid";
import { FormTemplateLayout } from "../../../common/components/ReportPreview/FormTemplateLayout";
import { trackEvent } from "../../../common/mixpanel";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import { persist } from "../../../common/utils/store/persistent";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { answersWithoutPlace } from "./answersWithoutPlace";
import classes from "./FormChangedModal.module.css";

type FormChangedModalProps = {
  call: OpenCase;
  isNarrow: boolean;
  onConfirmChange: () => void;
  onClose: () => void;
};

/** The service has changed its report form since the case was started. */
export function FormChangedModal(props: FormChangedModalProps): ReactElement {
  const { call, isNarrow, onConfirmChange, onClose } = props;
  const [showViewChanges, setShowViewChanges] = useState(false);

  // Nothing sets the flag back to false, so the warning does not return while the dialog stays
  // mounted.
  function viewChanges(): void {
    setShowViewChanges(true);
    trackEvent("View form changes", { caseId: call.id });
  }
  // Built once and placed either in the tabs or side by side, so both widths show the same
  // samples.
  const oldForm = <FormSample form={call.outputFormTemplate} missing="The old form is empty." />;
  const newForm = <FormSample form={call.currentOutputForm} missing="The new form is empty." />;
  const dropped = answersWithoutPlace(call);

  // The footer has one button for two steps: the first click runs viewChanges, and only from then
  // on does a click reach onConfirmChange. Closing by the title or by dismissal calls onClose in
  // either step and confirms nothing.
  return (
    <Dialog
      title={<DialogTitle onClose={onClose}>Updated Form</DialogTitle>}
      onDismiss={onClose}
      size={showViewChanges ? "lg" : undefined}
      footer={
        <Button danger type="primary" onClick={showViewChanges ? onConfirmChange : viewChanges}>
          {showViewChanges ? "Okay" : "View changes"}
        </Button>
      }
    >
      {!showViewChanges && (
        <p>
          There have been some updates to the form since you last viewed it. Please note that any changes you made
          previously may have been lost.
        </p>
      )}
      {showViewChanges && dropped.length > 0 && (
        <section className={classes.dropped}>
          <p>The new form has no place for these answers. Please copy what you still need before you press "Okay".</p>
          <FormTemplateLayout fieldValues={dropped} />
        </section>
      )}
      {showViewChanges && isNarrow && (
        <Tabs
          type="card"
          animated={false}
          items={[
            { key: "old", label: "Old Form", children: oldForm },
            { key: "new", label: "New Form", children: newForm },
          ]}
        />
      )}
      {showViewChanges && !isNarrow && (
        <div className={classes.forms}>
          <h3>Old Form</h3>
          <h3>New Form</h3>
          {oldForm}
          <i className="fa fa-arrow-right" aria-hidden="true" />
          {newForm}
        </div>
      )}
    </Dialog>
  );
}

/** To look at: it takes no answers. */
function FormSample({ form, missing }: { form?: ReferralForm | null; missing: string }): ReactElement {
  // The converted form is kept until another form comes in, so the grid does not get a new object
  // at every render. A null or undefined form passes through unconverted and ends in the missing
  // text.
  const shown = useMemo(() => form && persist<ReferralForm>(form), [form]);
  if (!shown) return <p className={classes.missing}>{missing}</p>;
  // The inert wrapper keeps focus and clicks away from the fields, while the panel header stands
  // outside it.
  return (
    <CollapsiblePanel header="Please enter your response below" highlightedHeader>
      <div inert>
        <ReferralFormGrid form={shown} responsive />
      </div>
    </CollapsiblePanel>
  );
}
