import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { ReportPageEntry } from "./generateReportPages";

export type PageType =
  | "final"
  | "addendum"
  | "prevAddendum"
  | "redirect"
  | "additional"
  | "replyAnswer"
  | "replyQuestion"
  | "dEvedude"
  | "files";

/** `index`: the report's place among all, the newest being 0. */
export type TypedPage = ReportPageEntry & { index: number; type: PageType };

function isRedirect({ redirectedDepartment, outcome }: ReportPageEntry): boolean {
  return Boolean(redirectedDepartment || outcome?.redirectService || outcome?.id === "reassign");
}

/** The pages as they are read: each report, the question that it answers, and last the request and all attachments. */
export function typeReportPages(entries: ReportPageEntry[], call: CaseRecord, includeDraft = false): TypedPage[] {
  let hasReport = false;
  const pages = entries.flatMap((entry, index): TypedPage[] => {
    const types = typesOf(entry, entries[index + 1], index === 0, hasReport);
    hasReport ||= !entry.addendumDate;
    return types.map((type) => ({ ...entry, index, type }));
  });
  const oldest = entries.at(-1);
  if (!oldest) return [];
  const last = { ...oldest, index: entries.length - 1 };
  const isAttached =
    call.folder?.files?.some(({ hidden }) => !hidden) ||
    (includeDraft && (call.draftSpecialistFolder?.files?.length ?? 0) > 0) ||
    entries.some(({ files, question }) => files.length > 0 || (question?.files?.length ?? 0) > 0);
  return [...pages, { ...last, type: "dEvedude" }, ...(isAttached ? [{ ...last, type: "files" as const }] : [])];
}

function typesOf(
  entry: ReportPageEntry,
  older: ReportPageEntry | undefined,
  isNewest: boolean,
  hasReport: boolean,
): PageType[] {
  if (entry.addendumDate) {
    if (isRedirect(entry)) return ["redirect"];
    return [isNewest ? "addendum" : "prevAddendum"];
  }
  // The first report answers the request, and the one after a redirection goes on with it.
  const answersQuestion = older !== undefined && !isRedirect(older);
  let type: PageType = answersQuestion ? "replyAnswer" : "additional";
  if (isRedirect(entry)) type = "redirect";
  else if (!hasReport) type = "final";
  return answersQuestion ? [type, "replyQuestion"] : [type];
}
