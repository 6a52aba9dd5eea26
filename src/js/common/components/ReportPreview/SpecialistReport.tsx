/*
 * Renders one specialist report as a page of the preview, either the report that counts now or an
 * earlier or redirecting one. Both page components take the same props and pass them whole to the
 * shared heading, then lay out the people, the outcome and the answers from the typed page.
 * Titles, the UBRN and the wording of the outcome are worked out by small helpers from the case,
 * the page and its neighbours. Nothing is stored here, so the same props give the same page.
 */
import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import { canCreateErsReferral } from "../../utils/cases/canCreateErsReferral";
import type { Dispatch } from "../../utils/store/buildActions";
import { Box, Labelled, Line } from "./Box";
import { PatientDetails, RequesterDetails, SpecialistDetails } from "./DetailBoxes";
import { FormTemplateLayout } from "./FormTemplateLayout";
import type { ReportPageEntry } from "./generateReportPages";
import { PageHeading } from "./PageHeading";
import { recipientsOf } from "./recipients";
import type { TypedPage } from "./typeReportPages";

/**
 * `position` counts pages while `page.index` counts reports, and the two drift apart. With the
 * pages final, replyQuestion, additional, dEvedude the third has position 2 but index 1, because
 * the question page shares index 0 with its answer.
 */
type SpecialistReportProps = {
  call: CaseRecord;
  page: TypedPage;
  pages: TypedPage[];
  position: number;
  dispatch?: Dispatch;
};

/** The report that counts, with the list of who has a copy. */
export function FinalPage(props: SpecialistReportProps): ReactElement {
  const { call, page, dispatch } = props;
  const ubrn = ubrnOf(props);
  // While a draft still waits for its referral the whole list of recipients is left out, since it
  // speaks of copies already sent.
  const isSent = !awaitsRelease(props);
  // Those accounts got the report before.
  const sent = page.isDraft ? { ...call, ccEmailAddresses: [] } : call;
  return (
    <>
      <ReportHeading {...props} title={finalTitle(props)} />
      <PatientDetails call={call} dispatch={dispatch} />
      <SpecialistDetails page={page} />
      <RequesterDetails call={call} />
      <Box title="Outcome report">
        <Line highlighted>
          <div>
            <Labelled label="Outcome:">
              <b>{page.outcome?.name}</b>
            </Labelled>
            <OutcomeDate {...page} />
          </div>
          {ubrn && <Labelled label="UBRN:">{ubrn}</Labelled>}
        </Line>
        <FormTemplateLayout template={page.template} fieldValues={page.fieldValues} borderless />
      </Box>
      {isSent && (
        <Box title="A copy of this report has been sent to:">
          {recipientsOf(sent).map(([label, value], index) => (
            <div key={label}>
              <b>{index + 1}.&nbsp;</b>
              {label}
              {value}
            </div>
          ))}
        </Box>
      )}
    </>
  );
}

/** Nobody has a report before the referral is made that goes with it. */
function awaitsRelease({ call, page }: SpecialistReportProps): boolean {
  if (!page.isDraft) return false;
  // Once the case has an eRS status, only "Submitted" ends the wait. Without a status the draft
  // waits exactly when a referral could still be made for it.
  return call.ersStatus ? call.ersStatus !== "Submitted" : canCreateErsReferral(call, page);
}

/** An earlier report, or one that passed the case on. */
export function AdditionalDetails(props: SpecialistReportProps): ReactElement {
  const { call, page, dispatch } = props;
  const ubrn = ubrnOf(props);
  // Matters for redirect pages alone. A missing outcome and the outcome "reassign" both lead to
  // "Redirection report"; a redirect with another outcome, such as advice given on the way, is
  // titled as an intermediate report.
  const isHandedOver = page.outcome && page.outcome.id !== "reassign";
  const redirectTitle = isHandedOver ? "Intermediate Service report" : "Redirection report";
  return (
    <>
      <ReportHeading {...props} title={page.type === "redirect" ? redirectTitle : previousTitle(props)} />
      <PatientDetails call={call} dispatch={dispatch} />
      <SpecialistDetails page={page} />
      <Box title="Outcome report">
        <Line highlighted>
          {(page.outcome || page.redirectedDepartment) && (
            <div>
              <Labelled label="Outcome:">{outcomeText(page)}</Labelled>
              <OutcomeDate {...page} />
            </div>
          )}
          {ubrn && <Labelled label="UBRN:">{ubrn}</Labelled>}
        </Line>
      </Box>
      <FormTemplateLayout template={page.template} fieldValues={page.fieldValues} />
      <AttachmentCount count={page.files.length} />
    </>
  );
}

function OutcomeDate({ outcome, outcomeDate }: ReportPageEntry): ReactElement | null {
  // An outcome without a date label, or with an empty one, falls back to "Date:".
  return outcomeDate ? <Labelled label={`${outcome?.dateLabel || "Date"}:`}>{outcomeDate}</Labelled> : null;
}

export function AttachmentCount({ count }: { count: number }): ReactElement | null {
  return count > 0 ? <Box title="Attachments">{count} attachment added (see attachments page)</Box> : null;
}

function ReportHeading({ title, ...props }: SpecialistReportProps & { title: string }): ReactElement {
  const { call, page, position } = props;
  // Read from the case and not through `ubrnOf`, so that the warning can name the number on an
  // older addendum too, where `position` is above 0.
  const ubrn = call.ersReferralUbrn ? ` UBRN: ${call.ersReferralUbrn}` : "";
  const isUnfiled = call.ersStatus && (page.type === "addendum" || page.type === "prevAddendum");
  return (
    <PageHeading
      title={title}
      call={call}
      report={page}
      warning={isUnfiled ? `(Warning - This addendum is not filed in eRS case${ubrn})` : undefined}
      ubrn={ubrnOf(props)}
      dates={[[position === 0 && page.type !== "redirect" ? "Date completed" : "Date and time", page.dateResponded]]}
    />
  );
}

/**
 * Only the first page carries the number, whichever component draws it.
 */
const ubrnOf = ({ call, position }: SpecialistReportProps): string | undefined =>
  position === 0 ? call.ersReferralUbrn : undefined;

function finalTitle(props: SpecialistReportProps): string {
  // A page of type "final" is not first when an addendum precedes it. For the pages addendum,
  // final, dEvedude the final one has position 1 and is titled as a previous report.
  if (props.position > 0) return previousTitle(props);
  return props.page.type === "addendum" ? "Final outcome report - Addendum" : "Final outcome report";
}

function previousTitle({ page, pages, position }: SpecialistReportProps): string {
  // Looks for the report one step newer. Several pages can share an index, but `find` stops at the
  // report itself, because its question page comes after it.
  const newer = position > 0 && page.index > 0 ? pages.find(({ index }) => index === page.index - 1) : undefined;
  const isAdded = newer?.type === "addendum" || page.type === "prevAddendum";
  return pages[0]?.type === "addendum" && isAdded
    ? "Previous specialist report (see Addendum)"
    : "Previous specialist report";
}

type Reported = Redirection & Partial<Pick<ReportPageEntry, "outcome" | "isDraft">>;

/** Before a report is sent it also says where its outcome leads. */
export function outcomeText(report: Reported): string | undefined {
  const { outcome, isDraft, redirectedDepartment } = report;
  const name = outcome?.name;
  if (!redirectedDepartment) return name;
  // The name of a "reassign" outcome is not shown; the sentence about the redirection takes its
  // place.
  if (!outcome || outcome.id === "reassign") return redirectionText(report);
  // A draft with "Advice given" and Cardiology reads "Advice given. Case redirected to
  // Cardiology". Once it is sent, "Advice given" is left.
  return isDraft ? `${name}. ${redirectionText(report)}` : name;
}

type Redirection = Pick<
  ReportPageEntry,
  "redirectedSpecialist" | "redirectedDepartment" | "redirectedPathway" | "redirectedTriageHub"
>;

function redirectionText({
  redirectedSpecialist: specialist,
  redirectedDepartment: service,
  redirectedPathway: pathway,
  redirectedTriageHub: triageHub,
}: Redirection): string {
  const person = specialist ? `${specialist.fullName} in ` : "";
  const hub = triageHub?.name ? ` (${triageHub.name})` : "";
  // The hub appears only behind a named pathway. Samuel Osei, Cardiology, Chest pain and Rapid
  // access give "Case redirected to Samuel Osei in Cardiology - Chest pain (Rapid access)".
  return `Case redirected to ${person}${service?.name}${pathway?.name ? ` - ${pathway.name}${hub}` : ""}`;
}
