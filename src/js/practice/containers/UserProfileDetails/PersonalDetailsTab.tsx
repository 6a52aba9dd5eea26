import type { FormEvent, ReactElement } from "react";
import { acceptsMailbox } from "../../../common/actions/people/acceptsMailbox";
import { UserAdminActions } from "../../../common/actions/UserAdminActions";
import { FormButtons } from "../../../common/components/controls/FormButtons";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextBox } from "../../../common/components/controls/TextBox";
import { JobTitleSelections } from "../../../common/components/people/JobTitleSelections";
import { RegulatorSelections } from "../../../common/components/people/JobTitleSelections/RegulatorSelections";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { getJobTitleCode } from "../../../common/utils/texts/jobTitles";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { PracticeActions } from "../../actions/PracticeActions";
import { ControlGroup } from "../../components/ControlGroup";
import type { PracticeUser } from "../../utils/userStatus";
import type { PersonalForm } from "./forms";
import classes from "./UserProfileDetails.module.css";

type PersonalDetailsTabProps = { user: PracticeUser; canWrite: boolean; form: PersonalForm; dispatch: Dispatch };

export function PersonalDetailsTab({ user, canWrite, form, dispatch }: PersonalDetailsTabProps): ReactElement {
  const { fields, typed, type, settle } = form;

  async function save(event: FormEvent): Promise<void> {
    if (!handleFormValidation(event) || !form.isTyped) return;
    if (!acceptsMailbox(dispatch, fields.email)) return;
    const email = typed.email?.trim();
    const [id, { introduction, ...profile }] = [user.get("id"), fields];
    const isNewTitle = introduction.trim() !== "" && introduction !== user.get("introduction");
    const settleProfile = (): void => settle(isNewTitle ? profile : fields);
    await dispatch(
      UserAdminActions.Actions.SaveDoctorProfile({ ...typed, ...(email && { email }), id, callback: settleProfile }),
    );
    // The practice has a title of its own for each clinician.
    if (isNewTitle && (await dispatch(PracticeActions.Actions.UpdateDoctorJobTitle({ doctorId: id, introduction })))) {
      settle({ introduction });
    }
  }

  const text = (name: "firstName" | "surname" | "email", label: string): ReactElement => (
    <LabelledField label={label} required>
      {(fieldId) => (
        <TextBox
          id={fieldId}
          type={name === "email" ? "email" : "text"}
          placeholder={label}
          required
          value={fields[name]}
          onChange={(event) => type({ [name]: event.target.value })}
        />
      )}
    </LabelledField>
  );
  return (
    <form noValidate onSubmit={save}>
      <ControlGroup disabled={!canWrite} className={classes.form}>
        {text("firstName", "First name")}
        {text("surname", "Last name")}
        <JobTitleSelections
          key={`title ${form.start}`}
          jobTitleOnly
          jobTitle={getJobTitleCode(fields.introduction)}
          onChange={({ jobTitleValue = "" }) => type({ introduction: jobTitleValue })}
        />
        <RegulatorSelections
          key={`regulator ${form.start}`}
          regulator={fields.professionalIdType}
          professionalId={fields.professionalId}
          onChange={({ regulator, professionalId = "" }) => type({ professionalIdType: regulator, professionalId })}
        />
        {text("email", "Email address")}
        <FormButtons onDiscard={form.discard} />
      </ControlGroup>
    </form>
  );
}
