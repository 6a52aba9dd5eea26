/*
 * Builds the pages of a case preview that are not the specialist's report itself: the first
 * request, a follow-up question, the attachments and a patient's questionnaire answers. Each page
 * takes its data from the case record, the follow-up question and the reports coming in as typed
 * pages, and starts with a PageHeading. Files go through FolderFiles, which needs the id of the
 * folder they lie in as well as the files, so the two must be chosen together.
 */
import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import type { ReferralForm } from "../../records/forms/ReferralForm";
import { dateOfBirthLabel } from "../../utils/cases/patientDates";
import { shownAddress } from "../../utils/cases/shownAddress";
import { verifiedNumber } from "../../utils/cases/verifiedNumber";
import type { Dispatch } from "../../utils/store/buildActions";
import { GENDER_LABELS } from "../../utils/texts/genderLabels";
import { withBreaks } from "../../utils/texts/withBreaks";
import { OpenCaseUrgentMark } from "../cases/UrgentMark";
import { FolderFiles } from "../FolderFiles";
import { Box, Labelled, Line } from "./Box";
import { PatientDetails, RequesterDetails } from "./DetailBoxes";
import { FormTemplateLayout } from "./FormTemplateLayout";
import { lowerMeridiem } from "./generateReportPages";
import { PageHeading } from "./PageHeading";
import { QuestionnaireFormTemplateLayout } from "./QuestionnaireFormTemplateLayout";
import classes from "./ReportPreview.module.css";
import { AttachmentCount } from "./SpecialistReport";
import type { TypedPage } from "./typeReportPages";

type PageProps = { call: CaseRecord; page: TypedPage; dispatch?: Dispatch };

/**
 * A case without a folder gives an empty list, so callers can count and map without a test. Files
 * marked hidden are neither counted nor shown where this is used.
 */
const visibleFiles = ({ folder }: CaseRecord): PatientFileRecord[] =>
  (folder?.files ?? []).filter(({ hidden }) => !hidden);

/** What the referrer asked first, or the form that the patient has not sent back yet. */
export function DEvedudeRecord({ call, dispatch }: Omit<PageProps, "page">): ReactElement {
  const { inputFormTemplate, questionnaire } = call;
  const sentForm = sentFormOf(call);
  const fieldValues = call.request?.fieldValues ?? [];
  // Answers take precedence over an open questionnaire: once there are field values, the blank
  // form is not drawn, though its name and phone number still are. With neither of them, the
  // "Request" heading is left out too.
  const isAnswered = fieldValues.length > 0;
  return (
    <>
      <PageHeading title="Case request" call={call} dates={[["Date created", call.dateCreated]]}>
        <OpenCaseUrgentMark call={call} />
      </PageHeading>
      <PatientDetails call={call} dispatch={dispatch} />
      <RequesterDetails call={call} />
      {sentForm && (
        <Box title="Questionnaire details">
          <Line>
            <Labelled label="Questionnaire:">{sentForm.name}</Labelled>
            <Labelled label="Sent to number:">{questionnaire?.phoneNumber}</Labelled>
          </Line>
        </Box>
      )}
      {(isAnswered || sentForm) && <Box title="Request" />}
      {isAnswered && <FormTemplateLayout template={inputFormTemplate} fieldValues={fieldValues} />}
      {!isAnswered && sentForm && <QuestionnaireFormTemplateLayout template={sentForm} />}
      <AttachmentCount count={visibleFiles(call).length} />
    </>
  );
}

/**
 * Gives the form only while the patient can still be expected to answer: the case is a patient
 * questionnaire, its status is "Invited" or "Interacted", and no department is set. With the
 * status "Completed", for example, the result is undefined and the first page shows no
 * questionnaire box. The status test also proves that the questionnaire exists, which is why its
 * template is read without a guard.
 */
function sentFormOf({ subType, questionnaire, departmentId }: CaseRecord): ReferralForm | undefined {
  const isOpen = questionnaire?.status === "Invited" || questionnaire?.status === "Interacted";
  return subType === "PatientQuestionnaire" && isOpen && !departmentId ? questionnaire.formTemplate : undefined;
}

/** What the referrer asked about a report. */
export function ReplyQuestionPage({ call, page, dispatch }: PageProps): ReactElement {
  // The question may be missing, so each use below has a fallback. An empty text is treated like a
  // missing one and replaced by the sentence, and missing files count as 0.
  const { question } = page;
  return (
    <>
      <PageHeading title="Requester’s reply" call={call} dates={[["Date and time", question?.dateCreated]]} />
      <PatientDetails call={call} dispatch={dispatch} />
      <RequesterDetails call={call} />
      <AttachmentCount count={question?.files?.length ?? 0} />
      <Box title="Additional information">
        <div className={classes.value}>
          {withBreaks(question?.question || "No additional information was provided.")}
        </div>
      </Box>
    </>
  );
}

type FilesPageProps = { call: CaseRecord; pages: TypedPage[]; includeDraft?: boolean };

/** Everything that was attached, in the order in which it came. */
export function FilesPage({ call, pages, includeDraft }: FilesPageProps): ReactElement {
  // A report can spread over several pages that share an index, but its files are to be listed
  // once. The map keeps the last page for each index at the place where that index first appeared:
  // pages with the indexes 0, 0, 1 leave the second page and the third, and reversing them puts 1
  // before 0.
  const reports = [...new Map(pages.map((page) => [page.index, page])).values()].reverse();
  // Stays undefined unless drafts are wanted, which also switches off the draft case below.
  const drafted = includeDraft ? call.draftSpecialistFolder : undefined;
  return (
    <>
      <PageHeading title="Case attachments" call={call} hideLogo dates={[["Date created", call.dateCreated]]} />
      <FilesItem
        call={call}
        dateTime={call.dateCreated}
        name={call.doctorName}
        organisation={call.practice}
        files={visibleFiles(call)}
        ofRequest
      />
      {reports.map(({ index, question, requester, responder, service, files, dateResponded }) => {
        // Draft files stand in only for the entry with index 0, and only if it has no files of its
        // own while the draft folder has some. Folder and files are switched by the same flag,
        // because draft files looked up under the case's own folder id would not match it.
        const isDraft = index === 0 && files.length === 0 && (drafted?.files?.length ?? 0) > 0;
        return (
          <div key={index}>
            <FilesItem
              call={call}
              dateTime={question?.dateCreated}
              name={requester?.name}
              organisation={call.practice}
              files={question?.files ?? []}
            />
            <FilesItem
              call={call}
              dateTime={dateResponded}
              name={responder?.name}
              organisation={service.name}
              folder={isDraft ? drafted : undefined}
              files={isDraft ? (drafted?.files ?? []) : files}
            />
          </div>
        );
      })}
    </>
  );
}

type FilesItemProps = {
  call: CaseRecord;
  dateTime?: number | string;
  name?: string;
  organisation?: string;
  /** Without one they lie in the case's own. */
  folder?: PatientFolderRecord;
  files: PatientFileRecord[];
  /**
   * Handed on to FolderFiles. Set for what came with the case's first request, not for files of
   * later questions or reports.
   */
  ofRequest?: boolean;
};

function FilesItem({
  call,
  dateTime,
  name,
  organisation,
  folder,
  files,
  ofRequest,
}: FilesItemProps): ReactElement | null {
  // Callers pass their lists unchecked and rely on this, so a question or report without
  // attachments leaves no empty box behind.
  if (files.length === 0) return null;
  const title = (
    <Line>
      <Labelled label="Uploaded at:">{lowerMeridiem(dateTime)}</Labelled>
      <Labelled label="Name:">{name}</Labelled>
      <Labelled label="Organisation:">{organisation}</Labelled>
    </Line>
  );
  return (
    <Box title={title}>
      <FolderFiles folderId={(folder ?? call.folder)?.id} files={files} ofRequest={ofRequest} masked={call.masked} />
    </Box>
  );
}

/** A patient's answers that belong to no service yet. */
export function PatientQuestionnairePage({ call }: { call: CaseRecord }): ReactElement {
  // Nothing here is certain to be present: the patient, the questionnaire and its responses are
  // all read with guards, and the page keeps its headings when they are missing. Each set of
  // responses is laid out separately, but with the one template of the questionnaire. In the date
  // of birth, a space that follows a letter or digit becomes a hyphen, so "01 Feb 1980" would turn
  // into "01-Feb-1980", while a space after a comma or bracket stays.
  const { questionnaire } = call;
  const patient = call.patient?.patientRecord;
  const files = visibleFiles(call);
  return (
    <>
      <PageHeading
        title="Patient questionnaire responses"
        call={call}
        hideCaseId
        dates={[
          ["Date sent", questionnaire?.dateInvited],
          ["Date completed", questionnaire?.dateCompleted],
        ]}
      />
      <Box title="Patient details">
        <Labelled label="NHS number:">{verifiedNumber(call) ?? "-"}</Labelled>
        <Line>
          <Labelled label="First name:">{patient?.firstName}</Labelled>
          <Labelled label="Last name:">{patient?.surname}</Labelled>
        </Line>
        <Line>
          <Labelled label="Gender:">{GENDER_LABELS[patient?.gender ?? ""]}</Labelled>
          <Labelled label="Date of birth:">{dateOfBirthLabel(patient?.dateOfBirth).replace(/(\w) /g, "$1-")}</Labelled>
        </Line>
        <Labelled label="Address:">{patient && shownAddress(patient)}</Labelled>
      </Box>
      <Box title="Questionnaire details">
        <Line>
          <Labelled label="Questionnaire:">{questionnaire?.formTemplate?.name}</Labelled>
          <Labelled label="Sent to number:">{questionnaire?.phoneNumber}</Labelled>
        </Line>
      </Box>
      <Box title="Patient responses">
        {questionnaire?.questionnaireResponses?.map(({ fieldValues }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the responses never change places
          <FormTemplateLayout key={index} template={questionnaire.formTemplate} fieldValues={fieldValues} borderless />
        ))}
      </Box>
      {files.length > 0 && (
        <Box title="Attached files">
          <FolderFiles folderId={call.folder?.id} files={files} ofRequest masked={call.masked} />
        </Box>
      )}
    </>
  );
}
