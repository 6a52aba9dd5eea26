/*
 * Draws the dialog in which a profile is edited, without holding the edits in a state of its own.
 * A field reports a small object with only what has changed, and `update` hands it on to the
 * caller. Texts wait for the Save button, which leads through `submit` to `onSave`; a photo asks
 * to be saved at once. While `busy` is set, the button is disabled and the dialog stays open.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useId } from "react";
import type { Id } from "../../../records/people/UserRecord";
import type { Holding } from "../../../utils/store/holding";
import { getJobTitleCode } from "../../../utils/texts/jobTitles";
import { handleFormValidation } from "../../../utils/typing/handleFormValidation";
import { Dialog } from "../../dialogs/Dialog";
import { DialogTitle } from "../../dialogs/DialogTitle";
import { RichTextInput } from "../../RichTextInput";
import { JobTitleSelections } from "../JobTitleSelections";
import { ProfilePhoto, type WithPhoto } from "./ProfilePhoto";
import { RegistrationField } from "./RegistrationField";
import { TextField } from "./TextField";
import classes from "./UserProfileModal.module.css";
import { type Employee, workplaceOf } from "./workplaceOf";

const SAMPLE_RESUME = "Short biography:\n\nWrite a paragraph about you and your experience.\n";

/** Edited fields by name; a photo is a file. */
export type ProfileFields = Record<string, string | Blob>;

/**
 * Joins what `workplaceOf`, the photo and the fields below read, so that one record serves them
 * all.
 */
type ProfileUser = Employee &
  WithPhoto &
  Holding<{
    firstName?: string | null;
    surname?: string | null;
    /** The job title. */
    introduction?: string | null;
    qualification?: string | null;
    professionalIdType?: string | null;
    professionalId?: string | null;
    /** Rich text. */
    profile?: string | null;
    isSpecialist?: boolean | null;
  }>;

type UserProfileModalProps = {
  user?: ProfileUser | null;
  busy?: boolean;
  currentPracticeId?: Id | null;
  currentManagingServiceId?: Id | null;
  /** Gives a promise when it saves at once. */
  onUpdateProfileFields?: (fields: ProfileFields, saveNow?: boolean) => unknown;
  onRotatePhoto?: () => void;
  onHide?: () => void;
  onSave?: () => void;
};

/** Somebody's profile, to be edited; where it comes from and goes to is the caller's matter. */
export function UserProfileModal(props: UserProfileModalProps): ReactElement | null {
  const { user, busy, currentPracticeId, currentManagingServiceId, onRotatePhoto, onHide, onSave } = props;
  // Comes before the early return, as React needs the same hooks in the same order on each
  // drawing.
  const formId = useId();
  if (!user) return null;
  // Decides whether job title, qualifications and personal profile can be edited; somebody with
  // neither role still gets the photo, the names and the registration.
  const isClinician = user.get("isDoctor") || user.get("isSpecialist");
  const introduction = user.get("introduction");

  // The text fields call this with one argument, so `saveNow` stays undefined for them; the photo
  // passes true.
  const update = (fields: ProfileFields, saveNow?: boolean): unknown => props.onUpdateProfileFields?.(fields, saveNow);

  function chooseJobTitle({ jobTitleValue }: { jobTitleValue?: string }): void {
    // A choice without a value is dropped, so it cannot blank the job title.
    if (jobTitleValue) update({ introduction: jobTitleValue });
  }

  /** What is being saved is still to be seen when that fails. */
  function close(): void {
    if (!busy) onHide?.();
  }

  function submit(event: FormEvent): void {
    // The form is `noValidate`, so the browser lets an incomplete form get this far, and
    // `handleFormValidation` decides whether `onSave` follows.
    if (handleFormValidation(event)) onSave?.();
  }

  // The Save button lies in the footer, outside the form; its `form` attribute with the same id is
  // what makes it submit.
  return (
    <Dialog
      title={<DialogTitle onClose={close}>User Profile</DialogTitle>}
      onDismiss={close}
      footer={
        <Button className={classes.save} type="primary" htmlType="submit" form={formId} disabled={busy}>
          {busy ? "Please wait..." : "Save"}
        </Button>
      }
    >
      <ProfilePhoto user={user} onChange={(fields) => update(fields, true)} onRotate={onRotatePhoto} />
      <div className={classes.heading}>
        <strong>{workplaceOf(user, currentPracticeId, currentManagingServiceId)}</strong>
        <span>{introduction}</span>
      </div>
      <form id={formId} className={classes.form} noValidate onSubmit={submit}>
        <TextField user={user} name="firstName" label="First name" required onChange={update} />
        <TextField user={user} name="surname" label="Surname" required onChange={update} />
        {isClinician && (
          <>
            <JobTitleSelections jobTitleOnly jobTitle={getJobTitleCode(introduction)} onChange={chooseJobTitle} />
            <TextField user={user} name="qualification" label="Qualifications" onChange={update} />
          </>
        )}
        <RegistrationField user={user} onChange={update} />
        {isClinician && (
          <div className={classes.profile}>
            <RichTextInput
              label="Personal profile"
              placeholder={SAMPLE_RESUME}
              value={user.get("profile")}
              onChange={({ target }) => update({ profile: target.value })}
            />
          </div>
        )}
      </form>
    </Dialog>
  );
}
