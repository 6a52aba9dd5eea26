import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { PageType } from "../ReportPreview/typeReportPages";

type RequestPage = Extract<PageType, "dEvedude" | "files">;

/** What there is to read before anybody has answered: the request, and what was attached to it. */
export const generateReportPages = ({ folder }: CaseRecord): RequestPage[] =>
  folder?.files?.some(({ hidden }) => !hidden) ? ["dEvedude", "files"] : ["dEvedude"];
