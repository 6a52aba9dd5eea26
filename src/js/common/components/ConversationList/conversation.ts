import type { CaseAnswer, CaseRecord, FurtherQuestion } from "../../records/cases/CaseRecord";
import type { PatientFileRecord, PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import type { FieldValue, ReferralForm } from "../../records/forms/ReferralForm";
import { generateReportPages, intendedRedirection } from "../ReportPreview/generateReportPages";
import { typeReportPages } from "../ReportPreview/typeReportPages";

type Dated<T> = Omit<T, "dateCreated"> & { dateCreated?: number | string };

/** `read`: whoever the file is for has opened it. */
export type AttachedFile = PatientFileRecord & { read?: boolean };

/** What the referrer asked; the first one is the request itself. */
export type ConversationEntry = Dated<FurtherQuestion> & {
  files?: AttachedFile[];
  fieldValues?: FieldValue[] | null;
  template?: ReferralForm;
};

export type ConversationReply = Dated<CaseAnswer> & {
  fieldValues: FieldValue[];
  /** Where its author works. */
  company?: string;
  redirectedPathway?: { name?: string };
  redirectedTriageHub?: { name?: string };
  /** The newest reply names the referral that the case belongs to. */
  ubrn?: string;
  files: PatientFileRecord[];
  folder?: PatientFolderRecord;
  /** The position of the report that was made of it, or -1. */
  page: number;
};

export type Exchange = {
  entry: ConversationEntry;
  /** Otherwise it only notes what a specialist did. */
  isAsked: boolean;
  reply?: ConversationReply;
};

export type Conversation = {
  exchanges: Exchange[];
  /** The position of the request among the pages of the report, or -1. */
  requestPage: number;
};

const NOTE = /Case redirected to|Adding addendum to case report/;

/** What was asked and answered, in order; with drafts also the reply that is still being written. */
export function conversationOf(call: CaseRecord, includeDraft = false): Conversation {
  const entries: ConversationEntry[] = [firstEntry(call), ...(call.request?.question ?? [])];
  const pages = typeReportPages(generateReportPages(call, includeDraft), call, includeDraft);
  const isSent = call.subType !== "PatientQuestionnaire" || Boolean(call.departmentId);
  return {
    exchanges: entries.map((entry, index) => ({
      entry,
      isAsked: isSent && entry.user !== null && !NOTE.test(entry.question ?? ""),
      reply: replyTo(entry, index, entries.length - 1),
    })),
    requestPage: pages.findIndex(({ type }) => type === "dEvedude"),
  };

  function replyTo(entry: ConversationEntry, index: number, last: number): ConversationReply | undefined {
    const answer = index === 0 ? firstAnswer(call, includeDraft) : entry.answer?.[0];
    const isOpen = call.clarified && index === last;
    if (call.isExternalHospital || (isOpen && !includeDraft)) return undefined;
    const response = call.responses?.[index];
    // The form of an outcome may ask for nothing: then the outcome is all that was said.
    const isAnswered = answer?.fieldValues?.length || response?.outcome;
    if (!answer?.fieldValues || !isAnswered || answer.user?.id === null) return undefined;

    const { fieldValues } = answer;
    const drafted = !response && index === last && includeDraft ? call.draftSpecialistFolder : undefined;
    return {
      ...answer,
      fieldValues,
      company: response?.responder?.company,
      ...wentTo(index, last),
      ...intendedRedirection(answer),
      ubrn: index === (call.clarified ? last - 1 : last) ? call.ersReferralUbrn : undefined,
      files: (drafted ?? response)?.files ?? [],
      folder: drafted ?? call.folder,
      page: pages.findIndex((page) => (index === 0 ? !page.question : page.fieldValues === fieldValues)),
    };
  }

  /** Where a redirection led is told by the next response, and until there is one by the case itself. */
  function wentTo(index: number, last: number): Pick<ConversationReply, "redirectedPathway" | "redirectedTriageHub"> {
    const next = call.responses?.[index + 1];
    if (next) return { redirectedPathway: next.pathway, redirectedTriageHub: next.triageHub };
    if (index !== last - 1) return {};
    return { redirectedPathway: { name: call.pathway }, redirectedTriageHub: { name: call.triageHub } };
  }
}

function firstEntry({ doctor, request, inputFormTemplate, folder, dateCreated }: CaseRecord): ConversationEntry {
  return {
    user: doctor,
    fieldValues: request?.fieldValues,
    template: inputFormTemplate,
    files: folder?.files?.filter(({ hidden }) => !hidden).map((file) => ({ ...file, read: true })),
    dateCreated,
  };
}

function firstAnswer(call: CaseRecord, includeDraft: boolean): Dated<CaseAnswer> | undefined {
  const { summary, draftSummary, dateSummarySubmitted, lastUpdated, responses } = call;
  if (summary) {
    const outcome = responses?.[0]?.outcome ?? summary.outcome;
    return { ...summary, user: summary.responder, outcome, dateCreated: dateSummarySubmitted };
  }
  if (!includeDraft || !draftSummary) return undefined;
  return { ...draftSummary, user: draftSummary.responder, dateCreated: lastUpdated };
}
