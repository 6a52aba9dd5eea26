/*
 * Shows a patient questionnaire as up to two conversation entries: the invitation, and once the
 * status is "Completed", the answers with their files. Both are drawn by QuestionnaireItem, which
 * keeps its own open state and fills a Bubble. A closed entry shows a single sentence; opening it
 * adds the questionnaire's name, the phone number, the form and, for the answers, the attached
 * files.
 */
import { type ReactElement, type ReactNode, useState } from "react";
import type { CaseRecord, PatientQuestionnaire } from "../../records/cases/CaseRecord";
import { FormTemplateLayout } from "../ReportPreview/FormTemplateLayout";
import { QuestionnaireFormTemplateLayout } from "../ReportPreview/QuestionnaireFormTemplateLayout";
import { AttachedFiles } from "./AttachedFiles";
import { Bubble } from "./Bubble";
import classes from "./ConversationList.module.css";
import type { AttachedFile } from "./conversation";
import { patientOf } from "./patientOf";
import { CaseAuthors } from "./ReferrerInfo";

type QuestionnaireItemsProps = {
  call: CaseRecord;
  /**
   * Takes effect only in an entry that is open, so the copy button comes with the details and not
   * with the bare sentence.
   */
  canCopy?: boolean;
  showUnreadLabel?: boolean;
  onOpenFile: (file: AttachedFile) => void;
};

/** How the patient was asked, and what came back. */
export function QuestionnaireItems(props: QuestionnaireItemsProps): ReactElement | null {
  const { call, canCopy, showUnreadLabel, onOpenFile } = props;
  const { questionnaire } = call;
  if (!questionnaire) return null;
  const { status, formTemplate, dateInvited, dateCompleted } = questionnaire;
  // Only the first response is shown. If there is none, the "Received" entry still appears, since
  // it depends on the status alone, but without a filled form or files.
  const response = questionnaire.questionnaireResponses?.[0];
  return (
    <>
      <QuestionnaireItem
        call={call}
        questionnaire={questionnaire}
        canCopy={canCopy}
        date={dateInvited}
        text={`Invited patient ${patientOf(call)} to complete a questionnaire.`}
        form={formTemplate && <QuestionnaireFormTemplateLayout template={formTemplate} />}
      />
      {status === "Completed" && (
        <QuestionnaireItem
          call={call}
          questionnaire={questionnaire}
          canCopy={canCopy}
          date={dateCompleted}
          text={`Received completed questionnaire from patient ${patientOf(call)}.`}
          form={
            formTemplate &&
            response && <FormTemplateLayout template={formTemplate} fieldValues={response.fieldValues} />
          }
        >
          <AttachedFiles
            folderId={call.folder?.id}
            files={response?.files}
            ofRequest
            showUnreadLabel={showUnreadLabel}
            onOpen={onOpenFile}
          />
        </QuestionnaireItem>
      )}
    </>
  );
}

type QuestionnaireItemProps = {
  call: CaseRecord;
  questionnaire: PatientQuestionnaire;
  canCopy?: boolean;
  date?: string;
  text: string;
  /**
   * Empty when the questionnaire has no template; an open entry then shows just the name and
   * number rows.
   */
  form: ReactNode;
  children?: ReactNode;
};

/**
 * The sentence, the details and the form go into the Bubble's text and so can be copied. The
 * children, here the attached files, are placed below it and stay out of the copy.
 */
function QuestionnaireItem(props: QuestionnaireItemProps): ReactElement {
  const { call, questionnaire, canCopy, date, text, form, children } = props;
  // Held per entry, so the invitation and the answers open and close independently.
  const [open, setOpen] = useState(false);
  return (
    <Bubble
      header={<CaseAuthors call={call} />}
      date={date}
      open={open}
      onToggle={() => setOpen(!open)}
      canCopy={open && canCopy}
      text={
        <>
          <p>{text}</p>
          {open && (
            <>
              <dl className={classes.details}>
                <dt>Questionnaire</dt>
                <dd>{questionnaire.formTemplate?.name}</dd>
                <dt>Sent to number</dt>
                <dd>{questionnaire.phoneNumber}</dd>
              </dl>
              {form}
            </>
          )}
        </>
      }
    >
      {open && children}
    </Bubble>
  );
}
