/*
 * Shows the reports of a case as a paged sheet with a bar of buttons. The case becomes report
 * entries, these become typed pages, and the type of each page picks the component that draws it.
 * A completed patient questionnaire that no service was asked about skips this path and gets a
 * single sheet of its own.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { CaseRecord } from "../../records/cases/CaseRecord";
import type { Dispatch } from "../../utils/store/buildActions";
import { MaterialIcon } from "../controls/MaterialIcon";
import { generateReportPages, type ReportPageEntry } from "./generateReportPages";
import { PagedSheet, type PagingProps, Sheet } from "./PagedSheet";
import { ReportButtonBar, type ReportButtonBarProps } from "./ReportButtonBar";
import classes from "./ReportPreview.module.css";
import { DEvedudeRecord, FilesPage, PatientQuestionnairePage, ReplyQuestionPage } from "./RequestPages";
import { AdditionalDetails, FinalPage } from "./SpecialistReport";
import { type TypedPage, typeReportPages } from "./typeReportPages";

export { PatientDetails, RequesterDetails } from "./DetailBoxes";
export { FormTemplateLayout } from "./FormTemplateLayout";
export { generateReportPages } from "./generateReportPages";
export { PageHeader } from "./PageHeader";
export { ReportButtonBar } from "./ReportButtonBar";

type ReportPreviewProps = PagingProps &
  ReportButtonBarProps & {
    /** Otherwise built without drafts. */
    pages?: ReportPageEntry[];
    /**
     * Used only for a loose questionnaire; without it the button for a new case is left out.
     */
    onQuestionnaireCreateCase?: () => void;
  };

/** A case's reports, read page by page. */
export function ReportPreview(props: ReportPreviewProps): ReactElement {
  const { pages: entries, onQuestionnaireCreateCase, ...rest } = props;
  // Takes the paging props out so that they don't reach the button bar. `call`, `dispatch` and
  // `includeDraft` stay in `barProps`, because the next line reads them from `props` instead.
  const { currentPage, onSelectPage, hidePageIndicator, showSwitchArrow, ...barProps } = rest;
  const { call, dispatch, includeDraft } = props;
  const bar = <ReportButtonBar {...barProps} />;

  // Has to come before the pages are built: without a summary `generateReportPages` returns an
  // empty list, and the patient's answers would have no page.
  if (isLooseQuestionnaire(call)) {
    return (
      <>
        <Sheet bar={bar}>
          <PatientQuestionnairePage call={call} />
        </Sheet>
        {onQuestionnaireCreateCase && (
          <div className={classes.createCase}>
            <Button type="primary" icon={<MaterialIcon name="edit" />} onClick={onQuestionnaireCreateCase}>
              Create a new case
            </Button>
          </div>
        )}
      </>
    );
  }
  // `includeDraft` adds no draft reports here. It only lets files in the draft specialist folder
  // call for an attachments page, so a caller that wants drafts shown must pass `pages` built with
  // them.
  const pages = typeReportPages(entries ?? generateReportPages(call), call, includeDraft);
  return (
    <PagedSheet
      call={call}
      pages={pages}
      bar={bar}
      currentPage={currentPage}
      onSelectPage={onSelectPage}
      hidePageIndicator={hidePageIndicator}
      showSwitchArrow={showSwitchArrow}
    >
      {(page, position) => <PageBody {...{ call, dispatch, includeDraft, page, pages, position }} />}
    </PagedSheet>
  );
}

/** The patient has answered, and no service was asked yet. */
export const isLooseQuestionnaire = ({ subType, questionnaire, departmentId }: CaseRecord): boolean =>
  subType === "PatientQuestionnaire" && questionnaire?.status === "Completed" && !departmentId;

type PageBodyProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  includeDraft?: boolean;
  page: TypedPage;
  pages: TypedPage[];
  position: number;
};

function PageBody(props: PageBodyProps): ReactElement {
  switch (props.page.type) {
    case "final":
    case "addendum":
      return <FinalPage {...props} />;
    case "replyQuestion":
      return <ReplyQuestionPage {...props} />;
    case "dEvedude":
      return <DEvedudeRecord {...props} />;
    case "files":
      return <FilesPage {...props} />;
    // Takes redirect, prevAddendum, additional and replyAnswer, and would also take a page type
    // added later without a case of its own.
    default:
      return <AdditionalDetails {...props} />;
  }
}
