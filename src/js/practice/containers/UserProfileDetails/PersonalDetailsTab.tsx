/*
 * Edits a person's name, job title, regulator and e-mail address. A save first passes local
 * checks, then compares the edits with the latest record, and then sends the profile, followed by
 * a separate action if the job title is new. The form comes from the parent, and each part of it
 * is settled after its own action, so a title that fails to save stays typed although the profile
 * went through. The steps run one after another, and an early return ends the save.
 */
import type { FormEvent, ReactElement } from "react";
import { overLatest } from "../../../common/actions/overLatest";
import { acceptsMailbox } from "../../../common/actions/people/acceptsMailbox";
import { UserAdminActions } from "../../../common/actions/UserAdminActions";
import { FormButtons } from "../../../common/components/controls/FormButtons";
import { LabelledField } from "../../../common/components/controls/LabelledField";
import { TextBox } from "../../../common/components/controls/TextBox";
import { JobTitleSelections } from "../../../common/components/people/JobTitleSelections";
import { RegulatorSelections } from "../../../common/components/people/JobTitleSelections/RegulatorSelections";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { mapOf, persist } from "../../../common/utils/store/persistent";
import { getJobTitleCode } from "../../../common/utils/texts/jobTitles";
import { handleFormValidation } from "../../../common/utils/typing/handleFormValidation";
import { latestPeople } from "../../actions/latestPeople";
import { PracticeActions } from "../../actions/PracticeActions";
import { ControlGroup } from "../../components/ControlGroup";
import { addressIn } from "../../utils/managedPractice";
import type { PracticeUser } from "../../utils/userStatus";
import { type PersonalForm, personalFields } from "./forms";
import classes from "./UserProfileDetails.module.css";

type PersonalDetailsTabProps = {
  user: PracticeUser;
  practiceId: Id;
  canWrite: boolean;
  form: PersonalForm;
  dispatch: Dispatch;
};

const LABELS = {
  surname: "Last name",
  introduction: "Job title",
  email: "Email address",
  professionalIdType: "Regulator",
};

export function PersonalDetailsTab(props: PersonalDetailsTabProps): ReactElement {
  const { user, practiceId, canWrite, form, dispatch } = props;
  const { fields, typed, type, settle } = form;

  async function save(event: FormEvent): Promise<void> {
    if (!handleFormValidation(event) || !form.isTyped) return;
    if (!acceptsMailbox(dispatch, fields.email)) return;
    const id = user.get("id");
    // The comparison needs three versions: what the server has now, what the form started from,
    // and what it shows. Fetching at this point lets a change made elsewhere since the form opened
    // be noticed. If the person is not in the fetched list, the record already at hand stands in.
    const latest = await overLatest(
      { dispatch },
      {
        async fetch() {
          const person = (await latestPeople(addressIn({ practiceId }))).find((one) => one.id === id);
          return mapOf(personalFields(person ? persist(person) : user));
        },
        stored: mapOf(form.stored),
        edited: mapOf(fields),
        labels: LABELS,
      },
    );
    // Without a result nothing is sent or settled, so the edits are still in the form.
    if (!latest) return;
    // The values are those that came out of the comparison, but limited to the names typed here.
    // If only the surname was typed, only the surname is sent, and the other fields are not
    // written back.
    const changes = latest.filter((_, name) => name in typed).toJSON();
    const { introduction, ...profile } = fields;
    // A title that is blank or equal to the stored one needs no second action. With "Nurse"
    // stored, "Practice nurse" is new, while "" or "Nurse" is not.
    const isNewTitle = introduction.trim() !== "" && introduction !== user.get("introduction");
    // With a new title the profile is settled without `introduction`, which waits for its own
    // action below. Otherwise all fields are settled together.
    const settleProfile = (): void => settle(isNewTitle ? profile : fields);
    await dispatch(
      UserAdminActions.Actions.SaveDoctorProfile({
        ...changes,
        ...(changes.email && { email: changes.email.trim() }),
        id,
        callback: settleProfile,
      }),
    );
    if (!isNewTitle) return;
    // The practice has a title of its own for each clinician.
    const title = { doctorId: id, introduction: latest.get("introduction") };
    // Awaiting the profile first keeps the two writes in order. The title is settled only if this
    // action reports success.
    if (await dispatch(PracticeActions.Actions.UpdateDoctorJobTitle(title))) settle({ introduction });
  }

  // A plain function rather than a component: a component defined in here would be a new type on
  // each render, and its input would be mounted again and lose focus at each key.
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
  // The two selections have `form.start` in their keys, so a new start mounts them afresh and
  // drops any state of their own. The text boxes need no such key, as their value comes from the
  // fields. A selection that reports no value is recorded as an empty string.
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
