/*
 * Puts the form for one scheduled report together and governs saving and leaving it. The report
 * itself lives in the store: the sections pass their edits to one function, which updates the
 * error marks and dispatches the fields, and the changed report comes back as a prop. Local state
 * holds only what the store does not: the report as it was opened, the marks, and whether the
 * question before saving is shown.
 */
import { Button, Radio } from "antd";
import { is } from "immutable";
import { type FormEvent, type ReactElement, useState } from "react";
import type { ScheduledReportConfig } from "../../../common/records/administration/ScheduledReportConfig";
import { useProcessing } from "../../../common/utils/screen/useProcessing";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { useUnsavedWork } from "../../../common/utils/typing/useUnsavedWork";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import { ConfirmDialog } from "../ConfirmDialog";
import { PATIENT_HINT } from "../ReportsComponent/reportTypes";
import { ScopeLinks } from "../ScopeLinks";
import { Cadence } from "./Cadence";
import { CommunicationMethod } from "./CommunicationMethod";
import { FormSection } from "./FormSection";
import classes from "./ReportConfig.module.css";
import { ReportingPeriod } from "./ReportingPeriod";
import { ReportType } from "./ReportType";
import { canSave, marksAfter, UNMARKED } from "./reportRules";

const { SaveReportConfig, ToReportsPage, UpdateReportConfigFields } = VornalixAdminActions.Actions;

type ReportConfigProps = {
  report: Persistent<ScheduledReportConfig>;
  dispatch: Dispatch;
  /** Chooses anew over whom the report goes. */
  onSelectOrganisation: () => void;
};

/** The form over one scheduled report. */
export function ReportConfig({ report: current, dispatch, onSelectOrganisation }: ReportConfigProps): ReactElement {
  // Never set again, so it stays the report as it was when the form was mounted, for telling
  // whether anything has changed.
  const [opened] = useState(current);
  const [marks, setMarks] = useState(UNMARKED);
  const [showConfirmChanges, setShowConfirmChanges] = useState(false);
  const [isSaving, whileSaving] = useProcessing();
  // The sections read plain fields; the stored form is kept as well, for the comparison with the
  // opened one and for ScopeLinks.
  const report = plain<ScheduledReportConfig>(current);
  const { id, ccgs, hospitalDepartments, practices, includePatient } = report;

  const loss = id ? `The changes to report ${id} have not been saved.` : "The new report has not been saved.";
  // Compared by value, so a report put back as it was counts as unchanged. A typed count is text,
  // though: "7" typed over a stored 7 is still a change. A new report has no saved version and
  // counts as unsaved from the start.
  const isUnsaved = !id || !is(current, opened);
  const goBack = useUnsavedWork(() => dispatch(ToReportsPage()), isUnsaved && { name: `report ${id ?? "new"}`, loss });

  // The marks are worked out from the report as it was before this edit together with the edited
  // fields, and are kept apart from the report, so that they are not saved with it.
  function edit(fields: Partial<ScheduledReportConfig>): void {
    setMarks(marksAfter(marks, report, fields));
    dispatch(UpdateReportConfigFields(fields));
  }
  // Shared by the direct path and the confirmed one. No report is passed along, since the edits
  // are already in the store. The question is closed first, and the form stays inert until the
  // save has settled.
  function save(): void {
    setShowConfirmChanges(false);
    void whileSaving(dispatch(SaveReportConfig()));
  }
  // Both the Save button and the Enter key come through here. A report with an id replaces one
  // that exists, so it is asked about first; a new one is saved straight away.
  function submit(event: FormEvent): void {
    if (!handleFormValidation(event)) return;
    if (id) setShowConfirmChanges(true);
    else save();
  }

  const section = { report, onEdit: edit };
  // The question is drawn outside the form, so its buttons cannot submit it. Save needs the report
  // and the marks to pass canSave, and noValidate keeps the browser's own messages away.
  return (
    <>
      {/* Saved, it closes: what is typed by then would be lost. */}
      <form className={classes.form} noValidate inert={isSaving} onSubmit={submit}>
        {Boolean(ccgs?.length) && (
          <button type="button" className={classes.groups} onClick={onSelectOrganisation}>
            {ccgs?.map((ccg) => (
              <span key={ccg.id}>{ccg.name}</span>
            ))}
          </button>
        )}
        {Boolean(hospitalDepartments?.length || practices?.length) && (
          <div className={classes.section}>
            <ScopeLinks report={current} dispatch={dispatch} />
          </div>
        )}
        <FormSection heading="Include Patient Identifiable Information" tip={PATIENT_HINT}>
          <Radio.Group
            aria-label="Include Patient Identifiable Information"
            options={[
              { value: false, label: "No" },
              { value: true, label: "Yes" },
            ]}
            value={includePatient}
            onChange={({ target }) => edit({ includePatient: target.value })}
          />
        </FormSection>
        <CommunicationMethod {...section} dispatch={dispatch} />
        <Cadence {...section} hasError={marks.cadence} />
        <ReportingPeriod {...section} hasError={marks.dateRange} />
        <ReportType {...section} />
        <div className={classes.buttons}>
          <Button icon={<i className="fa fa-chevron-left" aria-hidden="true" />} onClick={goBack}>
            Back
          </Button>
          <Button
            type="primary"
            htmlType="submit"
            icon={<i className="fa fa-floppy-o" aria-hidden="true" />}
            disabled={!canSave(report, marks)}
          >
            Save
          </Button>
        </div>
      </form>
      {showConfirmChanges && (
        <ConfirmDialog title="Confirm Changes" isReady onConfirm={save} onCancel={() => setShowConfirmChanges(false)}>
          <p>Please confirm you would like to proceed with making these changes.</p>
        </ConfirmDialog>
      )}
    </>
  );
}
