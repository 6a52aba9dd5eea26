/*
 * Shows the dialog for inviting a patient to send photos or videos or to answer a questionnaire,
 * as long as the store holds an image request. ImageRequestModal takes the request and the user's
 * templates from the store; RequestDialog keeps the clinician's choices in its own state and works
 * out from them whether the invitation can go. InvitationDialog calls invite on submit, which
 * either dispatches the invitation or refuses a message with a web link. Nothing here closes the
 * dialog after sending: it goes when the request leaves the store.
 */
import type { List } from "immutable";
import { type ReactElement, useId, useState } from "react";
import { UIActions } from "../../../actions/UIActions";
import { UserActions } from "../../../actions/UserActions";
import type { StoreProps } from "../../../immutable-store";
import type { PatientInvitation } from "../../../records/patients/PatientInteraction";
import type { CommonState } from "../../../reducers/CommonState";
import type { Dispatch } from "../../../utils/store/buildActions";
import { mobilePhoneValid } from "../../../utils/texts/phoneNumbers";
import { validAnyEmail } from "../../../utils/validate";
import { Option } from "../../controls/FormField/Option";
import { LabelledField } from "../../controls/LabelledField";
import { PlainSelect } from "../../controls/PlainSelect";
import { FOCUS_FIRST } from "../../dialogs/Dialog";
import { MobileNumberField } from "../../people/MobileNumberField";
import classes from "./ImageRequest.module.css";
import { type ImageRequest, InvitationDialog } from "./InvitationDialog";
import { DEFAULT_MESSAGE, holdsWebLink } from "./invitation";
import { QuestionnaireSelect } from "./QuestionnaireSelect";
import { SelectAddWidget } from "./SelectAddWidget";
import { useMobileNumber } from "./useMobileNumber";

type Submission = PatientInvitation["type"];
type Mode = NonNullable<PatientInvitation["secondaryQuestionnaireMode"]>;

const SUBMISSIONS: { value: Submission; label: string }[] = [
  { value: "photo", label: "Photo" },
  { value: "video", label: "Video" },
  { value: "questionnaire", label: "Questionnaire" },
];

const LINK_REFUSED =
  "You are not allowed to send web links via SMS message. Please remove any web links and try again.";

/** Asks a patient for photos, videos or answers. */
export function ImageRequestModal({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const user = store.get("user");
  const request = user.get("imageRequest");
  if (!request) return null;
  // The key gives each request its own RequestDialog, so the number, message and choices made for
  // one patient do not carry over to the next request.
  return (
    <RequestDialog
      key={request.get("id")}
      request={request}
      templates={user.get("inviteTemps") ?? undefined}
      dispatch={dispatch}
    />
  );
}

/**
 * templates is undefined, not null, when the user has none: only undefined makes SelectAddWidget
 * fall back to its empty list.
 */
type RequestDialogProps = { request: ImageRequest; templates?: List<string>; dispatch: Dispatch };

function RequestDialog({ request, templates, dispatch }: RequestDialogProps): ReactElement {
  const messageId = useId();
  const patient = request.get("patient");
  const forms = request.get("questionnaireForms");
  const hasForms = forms && forms.size > 0;

  // number is what the field shows, cleaned, and may be empty or no mobile at all; the checks
  // below decide whether it is used.
  const { number, isWrong, field } = useMobileNumber(patient.get("phoneNumber") ?? "");
  const [type, setType] = useState<Submission>("photo");
  const [message, setMessage] = useState(DEFAULT_MESSAGE);
  // One state serves both as the primary form for files and as the form of a plain questionnaire,
  // so a choice outlives a change of type.
  const [questionnaire, setQuestionnaire] = useState("");
  const [secondary, setSecondary] = useState("");
  // Empty until chosen; it can hold a value while its select is hidden, so it counts only together
  // with secondaryQuestionnaire.
  const [mode, setMode] = useState<Mode | "">("");

  const asksForFiles = type !== "questionnaire";
  // A choice that is out of sight is not sent.
  const secondaryQuestionnaire = asksForFiles && questionnaire ? secondary : "";
  const hasMobile = mobilePhoneValid(number);
  // A valid e-mail address is enough, so a wrong or emptied number does not block the invitation
  // when there is one.
  const canReach = validAnyEmail(patient.get("email")) || hasMobile;
  // For files, only a secondary form without a mode is incomplete: forms "3" and "4" with mode ""
  // are held back, and with "Once" they pass. A questionnaire needs its form.
  const isComplete = asksForFiles ? !secondaryQuestionnaire || mode !== "" : questionnaire !== "";

  const invite = (): boolean => {
    // Tested on submit and not in canInvite, so that Invite can be pressed and the alert says why
    // nothing went; false tells InvitationDialog that nothing was sent.
    if (holdsWebLink(message)) {
      dispatch(UIActions.Actions.ShowAlert(LINK_REFUSED));
      return false;
    }
    // Empty strings become null. If the primary form is cleared after "4" and "Once" were chosen,
    // all three questionnaire fields are null.
    dispatch(
      UserActions.Actions.InvitePatientToUploadImage({
        // Without one it goes by e-mail.
        phoneNumber: hasMobile ? number : null,
        emailAddress: patient.get("email") || null,
        message,
        type,
        questionnaire: questionnaire || null,
        secondaryQuestionnaire: secondaryQuestionnaire || null,
        secondaryQuestionnaireMode: (secondaryQuestionnaire && mode) || null,
      }),
    );
    return true;
  };
  // The whole list is sent as JSON text, not just the template that was added or deleted.
  const saveTemplates = (changed: string[]): void => {
    dispatch(UserActions.Actions.updateUserInviteTemps(JSON.stringify(changed)));
  };

  return (
    <InvitationDialog
      title="Invite patient to send images, videos or answer questionnaire"
      request={request}
      dispatch={dispatch}
      canInvite={canReach && isComplete}
      onInvite={invite}
    >
      <MobileNumberField
        {...FOCUS_FIRST}
        {...field}
        label="Mobile phone number"
        state={isWrong ? "wrong" : undefined}
        error={isWrong && "Please check the mobile phone number"}
      />
      <fieldset className={classes.submissions}>
        <legend>Required submission(s)</legend>
        {SUBMISSIONS.map(({ value, label }) => (
          <Option
            key={value}
            type="radio"
            name="submission"
            text={label}
            checked={value === type}
            disabled={value === "questionnaire" && !hasForms}
            onChange={() => setType(value)}
          />
        ))}
      </fieldset>
      {asksForFiles && (
        <div className={classes.instruction}>
          <label htmlFor={messageId}>Instruction to patient</label>
          <SelectAddWidget options={templates} onChange={setMessage} onChangeSelectTemps={saveTemplates} />
          <textarea
            id={messageId}
            className={classes.text}
            rows={6}
            value={message}
            onChange={({ target }) => setMessage(target.value)}
          />
        </div>
      )}
      {hasForms && (
        <QuestionnaireSelect
          label={asksForFiles ? `Primary questionnaire for first ${type}` : "Questionnaire"}
          required={!asksForFiles}
          forms={forms}
          value={questionnaire}
          onChange={setQuestionnaire}
        />
      )}
      {hasForms && asksForFiles && questionnaire && (
        <QuestionnaireSelect
          label={`Secondary questionnaire for additional ${type}`}
          forms={forms}
          value={secondary}
          onChange={setSecondary}
        />
      )}
      {secondaryQuestionnaire && (
        <LabelledField label="Prompt for secondary questionnaire" required>
          {(id) => (
            <PlainSelect<Mode | "">
              id={id}
              className={classes.wide}
              required
              options={[
                { value: "", label: "- Please select -" },
                { value: "PerFile", label: `per additional ${type}` },
                { value: "Once", label: `once for all additional ${type}s` },
              ]}
              value={mode}
              onChange={setMode}
            />
          )}
        </LabelledField>
      )}
    </InvitationDialog>
  );
}
