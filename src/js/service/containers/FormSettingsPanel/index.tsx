/*
 * Lets somebody rename the open form, edit its desktop and mobile tracks, save it or delete it.
 * Name, tracks and chosen tab are all read from the props and changed by dispatching, so the panel
 * has no draft of its own. Saving is a separate step that is open only once the form is marked as
 * changed. Deleting asks first, and is closed to a form that is in use.
 */
import { Button } from "antd";
import { type ChangeEvent, memo, type ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { CustomTooltip } from "../../../common/components/controls/CustomTooltip";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextBox } from "../../../common/components/controls/TextBox";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { SmallTabs } from "../../../common/components/SmallTabs";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import { ownerOf } from "../../../common/utils/cases/formOwner";
import { type FormLayout, TRACK_KEYS } from "../../../common/utils/cases/referralForm";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { haveEqualProps } from "../../../common/utils/store/haveEqualProps";
import type { Persistent } from "../../../common/utils/store/persistent";
import { type FormEntity, isFormInUse } from "../../utils/formUsages";
import classes from "./FormSettingsPanel.module.css";
import { LayoutTracks } from "./LayoutTracks";

const { ArchiveReferralForm, SetReferralFormLayout, SetZendeskAndSaveReferralForm, UpdateReferralForm } =
  ReferralFormActions.Actions;

type FormSettingsPanelProps = FormEntity & {
  /** Its fields are not asked for. */
  form: Persistent<ReferralForm>;
  formLayout: FormLayout;
  dispatch: Dispatch;
};

/** The open form's name, and the tracks on which its fields are laid out. Memoised: typing in a field leaves it alone. */
export const FormSettingsPanel = memo(function FormSettingsPanel(props: FormSettingsPanelProps): ReactElement {
  // What is left after taking out form, formLayout and dispatch is the FormEntity, which both
  // ownerOf and isFormInUse work from. A further prop of the panel has to be taken out here too,
  // or it ends up in owner.
  const { form, formLayout, dispatch, ...owner } = props;
  const ownerIds = ownerOf(owner.entity, owner.entityType);
  const isInUse = isFormInUse(owner, form);
  const rename = ({ target }: ChangeEvent<HTMLInputElement>): void => {
    dispatch(UpdateReferralForm({ name: target.value }));
  };

  async function remove(): Promise<void> {
    const message = "Are you sure you want to delete this referral form?";
    // Nothing is archived unless the question is answered with yes. The ids are those of the
    // render in which Delete was pressed, so the answer applies to the form that was asked about.
    if (await confirmed({ dispatch }, { message })) dispatch(ArchiveReferralForm({ ...ownerIds, id: form.get("id") }));
  }

  const tracks = (layout: FormLayout): ReactElement => {
    // TRACK_KEYS gives the names of the form's fields, not their values, so each layout reads its
    // own pair. Passing the two values instead of the form lets LayoutTracks stay as it is when
    // only the name changes.
    const { rows, columns } = TRACK_KEYS[layout];
    return <LayoutTracks layout={layout} columns={form.get(columns)} rows={form.get(rows)} dispatch={dispatch} />;
  };

  return (
    <DashboardPanel title="Form Settings">
      <div className={classes.parts}>
        <LabelledField label="Name">
          {(id) => <TextBox id={id} value={form.get("name")} onChange={rename} />}
        </LabelledField>
        <SmallTabs<FormLayout>
          activeKey={formLayout}
          onSelect={(layout) => dispatch(SetReferralFormLayout(layout))}
          tabs={[
            { key: "desktop", title: "Desktop", children: tracks("desktop") },
            { key: "mobile", title: "Mobile", children: tracks("mobile") },
          ]}
        />
        <div className={classes.buttons}>
          <Button
            type="primary"
            disabled={!form.get("changed")}
            onClick={() => dispatch(SetZendeskAndSaveReferralForm(ownerIds))}
          >
            Save
          </Button>
          <CustomTooltip title={isInUse && "The form is being used therefore it cannot be deleted"}>
            <Button danger disabled={isInUse} onClick={remove}>
              Delete
            </Button>
          </CustomTooltip>
        </div>
      </div>
    </DashboardPanel>
  );
}, haveEqualProps);
