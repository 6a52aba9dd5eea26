/*
 * The panel from which a form is opened, created, imported or copied, and where its uses are
 * shown. Whatever would replace the open form first asks about unsaved edits and stops if the user
 * declines. The later steps, such as choosing a file or typing a name, come after that question,
 * so nobody does them in vain. The result is always a dispatched action; the panel holds no state
 * and shows the new form when its props change.
 */
import { Button } from "antd";
import { List } from "immutable";
import { memo, type ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import { prompted } from "../../../common/actions/prompted";
import { ReferralFormActions } from "../../../common/actions/ReferralFormActions";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import type { ReferralForm } from "../../../common/records/forms/ReferralForm";
import type { OrganisationEntry } from "../../../common/records/people/UserRecord";
import { ownerOf } from "../../../common/utils/cases/formOwner";
import { chooseFiles } from "../../../common/utils/files/chooseFiles";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { FormEntity } from "../../utils/formUsages";
import { FormUsageBlock } from "../ReferralFormUsagesModal/FormUsageBlock";
import { FormCopier } from "./FormCopier";
import { FormsInUse } from "./FormsInUse";
import classes from "./ReferralFormsManager.module.css";

const { CreateSpecialistForm, ImportReferralForm, SelectReferralForm } = ReferralFormActions.Actions;

type Form = Persistent<ReferralForm>;

type FormSelectorPanelProps = FormEntity & {
  /**
   * The forms offered in the select. When there are none, the select is disabled and says so.
   */
  forms: List<Form>;
  /** The open one, as it was last saved. */
  form: Form | null | undefined;
  /** It has edits that are not saved. */
  isEdited: boolean;
  /** Asks about them. */
  mayReplace: () => Promise<boolean>;
  /**
   * What the copier's search has found. It may be missing before any search, and then counts as an
   * empty list.
   */
  managingOrganizations?: List<Persistent<OrganisationEntry>>;
  dispatch: Dispatch;
};

/** Which form is open, and how another one comes in its place. Memoised: it has nothing to do with what is edited. */
export const FormSelectorPanel = memo(function FormSelectorPanel(props: FormSelectorPanelProps): ReactElement {
  const { forms, form, isEdited, mayReplace, managingOrganizations = List(), dispatch, ...owner } = props;
  // The owner's ids in the shape that creating a form takes; importing builds its own pair below.
  const ownerIds = ownerOf(owner.entity, owner.entityType);

  // Resolves to an empty string when the prompt gives nothing or only spaces, so callers need a
  // single test for falsy. A name typed as "  Skin " comes back as "Skin".
  async function askForName(): Promise<string> {
    const name = await prompted({ dispatch }, { title: "Please enter the name of the new form", text: true });
    return String(name ?? "").trim();
  }

  async function importForm(): Promise<void> {
    if (!(await mayReplace())) return;
    // With no file chosen `file` is undefined, the name is then not asked for, and the next check
    // ends the import.
    const [file] = await chooseFiles("", { multiple: false });
    const name = file && (await askForName());
    if (!name) return;
    const { entity, entityType } = owner;
    // Exactly one of the two ids is filled and the other is an empty string: a practice with id 5
    // gives "" and 5.
    const [departmentId, practiceId] = entityType === "service" ? [entity.get("id"), ""] : ["", entity.get("id")];
    dispatch(ImportReferralForm({ departmentId, practiceId, entityType, name, file }));
  }

  async function create(): Promise<void> {
    // Declining to replace the form gives false and an empty prompt gives "", so either way
    // nothing is created.
    const name = (await mayReplace()) && (await askForName());
    if (name) dispatch(CreateSpecialistForm({ ...ownerIds, name }));
  }

  // Used by the list of forms in use, which hands over the form itself, so no lookup by id is
  // needed.
  async function openInUse(chosen: Form): Promise<void> {
    if (await mayReplace()) dispatch(SelectReferralForm(chosen));
  }

  // Has a question of its own, put only when there are edits. Declining dispatches nothing, so
  // `form` and the value of the select stay as they are.
  async function openOther(id: string): Promise<void> {
    const message = "The current form has unsaved changes, are you sure to continue to open another form?";
    if (isEdited && !(await confirmed({ dispatch }, { message }))) return;
    // Option values are strings, so the ids are compared as strings. The empty first option
    // matches no form and selects null, which closes the open one.
    dispatch(SelectReferralForm(forms.find((one) => String(one.get("id")) === id) ?? null));
  }

  const none = forms.isEmpty() ? "- no forms available -" : "- Select a form to edit -";
  // The usage block and the copier need an open form and are left out without one. The copier is
  // keyed by the form's id, so opening another form mounts a fresh one, without the text, the
  // choice or the failure notice of the previous form.
  return (
    <DashboardPanel
      title="Referral Forms"
      titleButtons={
        <Button type="link" size="small" onClick={importForm}>
          Import
        </Button>
      }
    >
      <div className={classes.parts}>
        <FormsInUse {...owner} onOpen={openInUse} />
        <LabelledField label="Selected Form">
          {(id) => (
            <div className={classes.choice}>
              <PlainSelect
                id={id}
                disabled={forms.isEmpty()}
                value={String(form?.get("id") ?? "")}
                options={[
                  { value: "", label: none },
                  ...forms.map((one) => ({ value: String(one.get("id")), label: one.get("name") })),
                ]}
                onChange={openOther}
              />
              <Button
                aria-label="New form"
                title="New form"
                icon={<i className="fa fa-plus" aria-hidden="true" />}
                onClick={create}
              />
            </div>
          )}
        </LabelledField>
        {form && (
          <>
            <FormUsageBlock {...owner} form={form} dispatch={dispatch} />
            <FormCopier
              key={form.get("id")}
              {...owner}
              formId={form.get("id")}
              organisations={managingOrganizations}
              dispatch={dispatch}
            />
          </>
        )}
      </div>
    </DashboardPanel>
  );
});
