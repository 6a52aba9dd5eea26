/*
 * Frames the settings of the selected field, or a notice when none is selected, under a title with
 * a button that adds a field. It reads from the form what `FieldSettings` needs: all the fields,
 * the size of the grid in the present layout and whether there is something to save. The key made
 * of the form's and the field's ids gives each field its own instance, so unfinished input and
 * late answers don't pass from one to the next.
 */
import { Button } from "antd";
import { type ReactElement, type Ref, useRef } from "react";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { ReferralForm, ReferralFormField } from "../../../common/records/forms/ReferralForm";
import { type FormLayout, TRACK_KEYS, tracksOf } from "../../../common/utils/cases/referralForm";
import { useSteadyProps } from "../../../common/utils/screen/useSteadyProps";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { FormEntity } from "../../utils/formUsages";
import { FieldSettings } from "./FieldSettings";
import classes from "./FieldSettingsPanel.module.css";

type FieldSettingsPanelProps = FormEntity & {
  /**
   * Undefined while nothing is selected, which brings up the notice.
   */
  field: Persistent<ReferralFormField> | undefined;
  form: Persistent<ReferralForm>;
  /**
   * Decides which of the form's track lists are counted and which placement the settings edit.
   */
  formLayout: FormLayout;
  /** The keys of an e-RS referral's data that fields may take their first answers from. */
  templateKeys: Iterable<string>;
  dispatch: Dispatch;
  ref?: Ref<HTMLFormElement>;
};

/** What is set for the selected field. */
export function FieldSettingsPanel({ field, form, formLayout, ref, ...props }: FieldSettingsPanelProps): ReactElement {
  // Taken from `props` without being removed from it, because `FieldSettings` gets it through the
  // spread as well.
  const { dispatch } = props;
  const addButton = useRef<HTMLButtonElement>(null);
  // The pressed delete button vanishes with its field, and the focus would be lost with it. The
  // add button lies outside the field's settings and is still there.
  const steady = useSteadyProps({ onRemove: () => addButton.current?.focus() });
  // The names of the form's two track properties for this layout. Their values are split into
  // tracks and counted: "1fr 1fr" gives 2.
  const tracks = TRACK_KEYS[formLayout];
  return (
    // The browser's autofill reads the whole form of a field at each key. Without one, that is every field of the page.
    <form ref={ref} className={classes.panel} onSubmit={(event) => event.preventDefault()}>
      <DashboardPanel
        title="Field Settings"
        titleButtons={
          <Button
            ref={addButton}
            type="link"
            size="small"
            onClick={() => dispatch(ReferralFormActions.Actions.AddReferralFormField())}
          >
            Add Field
          </Button>
        }
      >
        {field ? (
          <FieldSettings
            key={`${form.get("id")} ${field.get("id")}`}
            {...props}
            {...steady}
            field={field}
            fields={form.get("fields")}
            layout={formLayout}
            columns={tracksOf(form.get(tracks.columns)).length}
            rows={tracksOf(form.get(tracks.rows)).length}
            isChanged={Boolean(form.get("changed"))}
          />
        ) : (
          <EmptyListNotice glyph="exclamation-circle">Please select a field in the form layout panel</EmptyListNotice>
        )}
      </DashboardPanel>
    </form>
  );
}
