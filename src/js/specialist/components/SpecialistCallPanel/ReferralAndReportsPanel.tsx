/*
 * Shows the referral, each report and each further question as one thread, oldest first. The
 * referral form and the report pages are worked out from the call at render time, and the panel
 * disappears if neither they nor an open question exist. A question that has been answered is
 * shown with the page that answers it, while the newest unanswered one is put at the end.
 * Redirections and addenda also produce questions in the data, so isReply and unansweredQuestion
 * sort out those the referrer did not ask.
 */
import { Fragment, type ReactElement, type ReactNode, useMemo } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { ReferralFormGrid } from "../../../common/components/ReferralFormGrid";
import { FormTemplateLayout } from "../../../common/components/ReportPreview/FormTemplateLayout";
import {
  generateReportPages,
  type ReportPageEntry,
} from "../../../common/components/ReportPreview/generateReportPages";
import type { CaseResponse, FurtherQuestion } from "../../../common/records/cases/CaseRecord";
import type { FieldValue, ReferralForm } from "../../../common/records/forms/ReferralForm";
import { fieldsWithHeadings } from "../../../common/utils/cases/formHeadings";
import { checkIfShowByDependentField } from "../../../common/utils/dependentFieldUtil";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { AnswerBlock, Byline, FieldAnswerBlock } from "./AnswerBlock";
import { answeredForm } from "./answeredForm";
import type { Referral } from "./referral";

/** What was asked and what was answered so far, in the order in which it happened. */
export function ReferralAndReportsPanel(props: { call: Referral; dispatch: Dispatch }): ReactElement | null {
  const { call, dispatch } = props;
  const { doctor, practice, request, inputFormTemplate: template } = call;
  const answers = request?.fieldValues;
  const form = useMemo(() => referralForm(template, answers), [template, answers]);
  // The order after reversing is what the code below builds on: the page before is the former
  // report, the last page is the newest, and the response at position + 1 is the one that
  // followed.
  const pages = generateReportPages(call).reverse();
  const openQuestion = unansweredQuestion(request?.question ?? [], pages);
  if (!form && pages.length === 0 && !openQuestion) return null;

  // Used for answered questions between the reports and for the open one at the end, so both look
  // alike.
  const renderReply = ({ question, dateCreated }: FurtherQuestion): ReactElement => (
    <>
      <Byline name={doctor?.name} place={practice} date={dateCreated} />
      <AnswerBlock title="Reply">{question}</AnswerBlock>
    </>
  );
  return (
    <CollapsiblePanel header="Referral and reports" collapsible defaultExpanded>
      <Byline name={doctor?.name} place={practice} date={call.dateCreated} />
      {form && <ReferralFormGrid form={form} responsive readonly hideStaticText editing dispatch={dispatch} />}
      {pages.map((page, position) => (
        <Fragment key={page.question?.id ?? "first"}>
          {isReply(page, pages[position - 1]) && renderReply(page.question)}
          <Byline name={page.responder?.name} place={page.service.name} date={page.dateResponded} />
          {page.redirectedDepartment && (
            <AnswerBlock title="Outcome" label="Redirected to:">
              {destination(call, call.responses?.[position + 1])}
            </AnswerBlock>
          )}
          <ReportAnswers {...page} />
        </Fragment>
      ))}
      {openQuestion && renderReply(openQuestion)}
    </CollapsiblePanel>
  );
}

/** On their form if its headings tell what they are about. Where the outcome says all, the questions stay empty. */
function ReportAnswers({ template, fieldValues }: ReportPageEntry): ReactNode {
  // Answers under headings such as LEFT EYE and RIGHT EYE would lose their meaning in a plain
  // list, so these keep the layout of the form.
  if (fieldsWithHeadings(template, fieldValues)) {
    return <FormTemplateLayout template={template} fieldValues={fieldValues} />;
  }
  // Only an empty string counts as unanswered: 0 and "false" stay. An answer that depends on
  // another is dropped when that other one no longer has the required value, even if its own text
  // is still stored.
  return fieldValues
    .filter((answer) => answer.value !== "" && checkIfShowByDependentField(answer, fieldValues))
    .map((answer) => <FieldAnswerBlock key={answer.field.id} {...answer} />);
}

/** Calls may come without one. */
function referralForm(template: ReferralForm | undefined, answers: FieldValue[] | null | undefined) {
  // A form without answers is still worth showing if it has static text that is not hidden on
  // reports. With neither, the result is undefined and the panel may vanish.
  const hasText = template?.fields.some((field) => field.componentType === "StaticText" && !field.hideOnReport);
  return template && (answers?.length || hasText) ? answeredForm(template, answers ?? []) : undefined;
}

type Reply = ReportPageEntry & { question: FurtherQuestion };

/** After a redirection or for an addendum there is an entry too, though the referrer has asked nothing. */
function isReply(page: ReportPageEntry, former: ReportPageEntry | undefined): page is Reply {
  // The first page has no former one and answers the referral itself, so it is no reply. As a type
  // guard this also assures renderReply that the question is there.
  return Boolean(page.question && !page.question.addendumDate && former && !former.redirectedDepartment);
}

function unansweredQuestion(questions: FurtherQuestion[], pages: ReportPageEntry[]): FurtherQuestion | undefined {
  const newest = questions.at(-1);
  // Counts one page for the first report and one for each answered question. With one question and
  // one page, 2 > 1 means it is open; with two pages it is answered. Without any question newest
  // is undefined, and so is the result.
  const isOpen = questions.length + 1 > pages.length && !pages.at(-1)?.redirectedDepartment;
  return isOpen && !newest?.addendumDate ? newest : undefined;
}

/** The service that answered next, or else the one that has the case now. */
function destination({ hospital, department, pathway, triageHub }: Referral, next: CaseResponse | undefined): string {
  // The next response is preferred because the case's own fields change with a later redirection.
  // Absent parts are dropped together with their dash, as in "Westbrook - Cardiology - Murmurs".
  const parts = next
    ? [next.department?.hospital, next.department?.name, withHub(next.pathway?.name, next.triageHub?.name)]
    : [hospital, department, withHub(pathway, triageHub)];
  return parts.filter(Boolean).join(" - ");
}

/**
 * Feet and East give "Feet(East)". With neither, the empty string is filtered out by destination.
 */
const withHub = (pathway = "", triageHub?: string): string => (triageHub ? `${pathway}(${triageHub})` : pathway);
