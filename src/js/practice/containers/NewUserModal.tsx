/*
 * Shows the form that gathers a new user's details and asks for the account to be made. Each
 * change goes to the "newDoctor" entry in the store, and the fields are drawn from there or report
 * to it; submitting therefore passes no values along. Local state holds just the choice between
 * inviting now and later. Closing goes through the unsaved-work hook, which is told what would be
 * lost.
 */
import dayjs from "dayjs";
import { type ReactElement, useState } from "react";
import { acceptsMailbox } from "../../common/actions/people/acceptsMailbox";
import { DateField } from "../../common/components/controls/DateField";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { PlainSelect } from "../../common/components/controls/PlainSelect";
import { FormDialog } from "../../common/components/dialogs/FormDialog";
import { type JobTitleChange, JobTitleSelections } from "../../common/components/people/JobTitleSelections";
import { TextField } from "../../common/components/people/UserProfileModal/TextField";
import type { StoreProps } from "../../common/immutable-store";
import { SHOWN_DATE } from "../../common/utils/times/dates";
import { useUnsavedWork } from "../../common/utils/typing/useUnsavedWork";
import { PracticeActions } from "../actions/PracticeActions";
import { NewcomerLevels } from "../components/NewcomerLevels";
import type { PracticePageState } from "../store";
import classes from "./NewUserModal.module.css";

const { CancelCreatingGPUser, CreateGPUser, UpdateCreatingDoctorFields } = PracticeActions.Actions;

/**
 * "Later" starts tomorrow: the calendar below disables a day that is not after today, so on 5 May
 * the 5th is closed and the 6th is open.
 */
const INVITATIONS: { value: "now" | "later"; label: string }[] = [
  { value: "now", label: "Now" },
  { value: "later", label: "On a later day" },
];

/** Makes an account for somebody who has none yet. */
export function NewUserModal({ store, dispatch }: StoreProps<PracticePageState>): ReactElement | null {
  const [invitation, setInvitation] = useState<"now" | "later">("now");
  const user = store.get("practice").get("newDoctor");
  // Levels, job number and date do not count as typed work; one filled text among these four is
  // enough. The entry may be absent here, hence the optional access.
  const isTyped = (["firstName", "surname", "introduction", "email"] as const).some((name) => user?.get(name));
  // With nothing typed the second argument is falsy, so no work is named as lost.
  const close = useUnsavedWork(
    () => void dispatch(CancelCreatingGPUser()),
    isTyped && { name: `new user ${user?.get("practiceId")}`, loss: "The new account has not been created." },
  );
  // This return has to stay below the hooks, since React needs the same hooks in the same order on
  // each render.
  if (!user) return null;

  const update = (fields: Parameters<typeof UpdateCreatingDoctorFields>[0]): void => {
    dispatch(UpdateCreatingDoctorFields(fields));
  };
  function changeJob({ jobTitleValue, regulator, professionalId }: JobTitleChange): void {
    // Spreading an empty or undefined title adds no field, so the introduction in the store stays
    // as it was, while the regulator and number are passed on regardless.
    const title = jobTitleValue && { introduction: jobTitleValue };
    update({ ...title, professionalIdType: regulator, professionalId });
  }
  function chooseInvitation(chosen: "now" | "later"): void {
    setInvitation(chosen);
    // The date is cleared whichever way the choice goes: a day picked under "later" does not
    // linger after a change to "now".
    update({ invitationDate: null });
  }
  function submit(): void {
    // The address is checked first, and a refused one creates nothing. The optional access is
    // needed because the null check above does not narrow inside a function declaration.
    if (acceptsMailbox(dispatch, user?.get("email") ?? "")) dispatch(CreateGPUser());
  }

  return (
    <FormDialog
      title="Invite a new user to Vornalix"
      submitLabel="Invite"
      className={classes.form}
      onSubmit={submit}
      onDismiss={close}
    >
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
              toBeSent
              value={user.get("invitationDate")}
              disabledDate={(day) => !day.isAfter(dayjs(), "day")}
              onChange={(invitationDate) => update({ invitationDate })}
            />
          )}
        </LabelledField>
      )}
    </FormDialog>
  );
}
