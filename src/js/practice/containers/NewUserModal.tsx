import { Button } from "antd";
import dayjs from "dayjs";
import { type FormEvent, type ReactElement, useId, useState } from "react";
import { UIActions } from "../../common/actions/UIActions";
import { DateField } from "../../common/components/DateField";
import { Dialog, FOCUS_FIRST } from "../../common/components/Dialog";
import { type JobTitleChange, JobTitleSelections } from "../../common/components/JobTitleSelections";
import { LabelledField } from "../../common/components/LabelledField";
import { PlainSelect } from "../../common/components/PlainSelect";
import { TextField } from "../../common/components/UserProfileModal/TextField";
import type { StoreProps } from "../../common/immutable-store";
import { SHOWN_DATE } from "../../common/utils/dates";
import { handleFormValidation } from "../../common/utils/handleFormValidation";
import { html } from "../../common/utils/markup";
import { useUnsavedWork } from "../../common/utils/useUnsavedWork";
import { validEmail } from "../../common/utils/validate";
import { PracticeActions } from "../actions/PracticeActions";
import { NewcomerLevels } from "../components/NewcomerLevels";
import type { PracticePageState } from "../store";
import classes from "./NewUserModal.module.css";

const { CancelCreatingGPUser, CreateGPUser, UpdateCreatingDoctorFields } = PracticeActions.Actions;

const INVITATIONS: { value: "now" | "later"; label: string }[] = [
  { value: "now", label: "Now" },
  { value: "later", label: "On a later day" },
];

/** Makes an account for somebody who has none yet. */
export function NewUserModal({ store, dispatch }: StoreProps<PracticePageState>): ReactElement | null {
  const formId = useId();
  const [invitation, setInvitation] = useState<"now" | "later">("now");
  const user = store.get("practice").get("newDoctor");
  const isTyped = (["firstName", "surname", "introduction", "email"] as const).some((name) => user?.get(name));
  const close = useUnsavedWork(
    () => void dispatch(CancelCreatingGPUser()),
    isTyped && { name: `new user ${user?.get("practiceId")}`, loss: "The new account has not been created." },
  );
  if (!user) return null;

  const update = (fields: Parameters<typeof UpdateCreatingDoctorFields>[0]): void => {
    dispatch(UpdateCreatingDoctorFields(fields));
  };
  function changeJob({ jobTitleValue, regulator, professionalId }: JobTitleChange): void {
    const title = jobTitleValue && { introduction: jobTitleValue };
    update({ ...title, professionalIdType: regulator, professionalId });
  }
  function chooseInvitation(chosen: "now" | "later"): void {
    setInvitation(chosen);
    update({ invitationDate: null });
  }
  function submit(event: FormEvent): void {
    if (!handleFormValidation(event)) return;
    const fault = "The e-mail address you have entered is not a valid NHS mailbox.";
    const isValid = validEmail(user?.get("email").trim());
    dispatch(isValid ? CreateGPUser() : UIActions.Actions.ShowAlert(html`<div class="text-center">${fault}</div>`));
  }

  return (
    <Dialog
      title="Invite a new user to Vornalix"
      onDismiss={close}
      footer={
        <>
          <Button danger onClick={close}>
            Cancel
          </Button>
          <Button type="primary" htmlType="submit" form={formId}>
            Invite
          </Button>
        </>
      }
    >
      <form id={formId} className={classes.form} noValidate onSubmit={submit} {...FOCUS_FIRST}>
        <TextField user={user} name="firstName" label="First name" required onChange={update} />
        <TextField user={user} name="surname" label="Last name" required onChange={update} />
        <TextField user={user} name="email" type="email" label="Email address" required onChange={update} />
        <JobTitleSelections required onChange={changeJob} />
        <div className={classes.levels}>
          <NewcomerLevels levels={user.get("levels")} canCreateCase={user.get("canCreateCase")} onChange={update} />
        </div>
        <LabelledField label="Send invitation e-mail" required>
          {(id) => <PlainSelect id={id} options={INVITATIONS} value={invitation} onChange={chooseInvitation} />}
        </LabelledField>
        {invitation === "later" && (
          <LabelledField label="Invitation date" required>
            {(id) => (
              <DateField
                id={id}
                required
                format={SHOWN_DATE}
                value={user.get("invitationDate")}
                disabledDate={(day) => !day.isAfter(dayjs(), "day")}
                onChange={(invitationDate) => update({ invitationDate })}
              />
            )}
          </LabelledField>
        )}
      </form>
    </Dialog>
  );
}
