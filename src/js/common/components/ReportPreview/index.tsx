import { Button } from "antd";
import { type ReactElement, type ReactNode, useState } from "react";
import type { CaseRecord } from "../../records/CaseRecord";
import type { Dispatch } from "../../utils/buildActions";
import { classNames } from "../../utils/styled";
import { MaterialIcon } from "../MaterialIcon";
import { generateReportPages, type ReportPageEntry } from "./generateReportPages";
import { ReportButtonBar } from "./ReportButtonBar";
import classes from "./ReportPreview.module.css";
import { DEvedudeRecord, FilesPage, PatientQuestionnairePage, ReplyQuestionPage } from "./RequestPages";
import { AdditionalDetails, FinalPage } from "./SpecialistReport";
import { type TypedPage, typeReportPages } from "./typeReportPages";

export { PatientDetails, RequesterDetails } from "./DetailBoxes";
export { FormTemplateLayout } from "./FormTemplateLayout";
export { generateReportPages } from "./generateReportPages";
export { ReportButtonBar } from "./ReportButtonBar";

type ReportPreviewProps = {
  call: CaseRecord;
  dispatch: Dispatch;
  /** Otherwise built without drafts. */
  pages?: ReportPageEntry[];
  includeDraft?: boolean;
  currentPage?: number;
  onSelectPage?: (position: number) => void;
  hidePageIndicator?: boolean;
  showSwitchArrow?: boolean;
  onQuestionnaireCreateCase?: () => void;
  /** Buttons at the head of the bar. */
  children?: ReactNode;
};

/** A case's reports, read page by page. */
export function ReportPreview(props: ReportPreviewProps): ReactElement | null {
  const { call, dispatch, includeDraft, currentPage = 0, onSelectPage, onQuestionnaireCreateCase } = props;
  const frame = { call, dispatch, includeDraft, buttons: props.children };
  const [shown, setShown] = useState({ position: currentPage, askedFor: currentPage });
  // Another page is asked for from outside; until then the reader's own turns count.
  if (shown.askedFor !== currentPage) setShown({ position: currentPage, askedFor: currentPage });

  if (isLooseQuestionnaire(call)) {
    return (
      <>
        <Frame {...frame}>
          <PatientQuestionnairePage call={call} />
        </Frame>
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
  const pages = typeReportPages(props.pages ?? generateReportPages(call), call, includeDraft);
  const position = Math.min(shown.position, pages.length - 1);
  const page = pages[position];
  if (!page) return null;

  function turnTo(next: number): void {
    setShown({ ...shown, position: next });
    onSelectPage?.(next);
  }
  return (
    <Frame {...frame}>
      <PageBody {...props} page={page} pages={pages} position={position} />
      {!props.hidePageIndicator && (
        <PageIndicator call={call} count={pages.length} position={position} onTurn={turnTo} />
      )}
      {props.showSwitchArrow && (
        <>
          {position > 0 && <TurnButton side="left" onClick={() => turnTo(position - 1)} />}
          {position < pages.length - 1 && <TurnButton side="right" onClick={() => turnTo(position + 1)} />}
        </>
      )}
    </Frame>
  );
}

/** The patient has answered, and no service was asked yet. */
const isLooseQuestionnaire = ({ subType, questionnaire, departmentId }: CaseRecord): boolean =>
  subType === "PatientQuestionnaire" && questionnaire?.status === "Completed" && !departmentId;

type FrameProps = Pick<ReportPreviewProps, "call" | "dispatch" | "includeDraft"> & {
  buttons: ReactNode;
  children: ReactNode;
};

function Frame({ buttons, children, ...bar }: FrameProps): ReactElement {
  return (
    <div className={classes.viewer}>
      <ReportButtonBar {...bar}>{buttons}</ReportButtonBar>
      <article className={classes.sheet}>{children}</article>
    </div>
  );
}

type PageBodyProps = ReportPreviewProps & { page: TypedPage; pages: TypedPage[]; position: number };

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
    default:
      return <AdditionalDetails {...props} />;
  }
}

type PageIndicatorProps = {
  call: CaseRecord;
  count: number;
  position: number;
  onTurn: (position: number) => void;
};

function PageIndicator({ call, count, position, onTurn }: PageIndicatorProps): ReactElement | null {
  if (count < 2) return null;
  return (
    <nav className={classes.indicator} aria-label="Pages">
      <b>
        Case ID: {call.id} · Page {position + 1} of {count}
      </b>
      <div>
        {Array.from({ length: count }, (_, page) => (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: a page is its number
            key={page}
            type="button"
            className={classNames(classes.dot, page === position && classes.current)}
            aria-label={`Page ${page + 1}`}
            aria-current={page === position ? "page" : undefined}
            onClick={() => onTurn(page)}
          />
        ))}
      </div>
    </nav>
  );
}

function TurnButton({ side, onClick }: { side: "left" | "right"; onClick: () => void }): ReactElement {
  return (
    <button
      type="button"
      className={classNames(classes.turn, classes[side])}
      aria-label={side === "left" ? "Previous page" : "Next page"}
      onClick={onClick}
    >
      <MaterialIcon name={`chevron_${side}`} />
    </button>
  );
}
