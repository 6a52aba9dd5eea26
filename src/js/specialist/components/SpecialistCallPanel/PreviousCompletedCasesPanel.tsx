/*
 * Lists the patient's earlier completed cases page by page, with a filter by service and a link
 * from each case to its report. The chosen services, the offset and the unfolded case are local
 * state, while the cases themselves come in as a prop. Every change of page or filter goes through
 * fetchPage, which dispatches a request with both values, so neither gets lost when the other
 * changes. The panel hides itself when there is nothing to show and nobody has filtered or turned
 * a page.
 */
import { Collapse } from "antd";
import dayjs from "dayjs";
import { type ReactElement, useState } from "react";
import { PopoverButton } from "../../../common/components/controls/PopoverButton";
import { TextLink } from "../../../common/components/controls/TextLink";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { PageButtons } from "../../../common/components/lists/PagedTable/PageButtons";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { CheckboxList } from "../../../practice/containers/PracticeInbox/CheckboxList";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { RelatedCompletedCase, RelatedCompletedCases } from "../../reducers/livecall/LiveCallState";
import classes from "./PreviousCompletedCasesPanel.module.css";

/**
 * Serves both as the max of the request and as the step of the page buttons. The two must agree,
 * or the offsets would skip or repeat cases.
 */
const PAGE_SIZE = 5;
const MOST_PAGE_NUMBERS = 10;
/** Asks for the cases of no service at all. */
const NO_SERVICE = "-1";

type PreviousCompletedCasesPanelProps = {
  caseId: Id;
  relCompletedCases?: Persistent<RelatedCompletedCases> | null;
  dispatch: Dispatch;
};

/** What the patient was seen for before. */
export function PreviousCompletedCasesPanel(props: PreviousCompletedCasesPanelProps): ReactElement | null {
  const { caseId, relCompletedCases, dispatch } = props;
  /** Absent until somebody has chosen: then it is every service. */
  const [selectedServices, setSelectedServices] = useState<Id[]>();
  // Set as soon as a page is asked for, so the page buttons may be ahead of the list until the new
  // answer arrives as a prop.
  const [offset, setOffset] = useState(0);
  // The key of the one unfolded case; undefined means that all are folded.
  const [activeKey, setActiveKey] = useState<string>();
  // Typed as partial, since the answer may be absent or lack some of its lists. The defaults below
  // then stand for no cases and no services.
  const answer = plain<Partial<RelatedCompletedCases>>(relCompletedCases);
  const { completedCases = [], completedCasesCount = 0, specialistServices = [] } = answer ?? {};
  // Once a filter or a later page has been chosen, an empty answer must not hide the panel, or the
  // specialist could not undo the choice. An empty selection is an array and therefore counts as
  // chosen.
  if (completedCases.length === 0 && !selectedServices && offset === 0) return null;

  function fetchPage(from: number, services: Id[] | undefined): void {
    const { FetchPatientRelCompletedCalls } = LiveCallActions.Actions;
    // Three cases are told apart: no choice yet sends an empty string, [31, 32] sends "31,32", and
    // an empty selection joins to an empty string and so becomes "-1". Without that last step,
    // unticking everything would look the same as no filter.
    const serviceIds = services ? services.join(",") || NO_SERVICE : "";
    setOffset(from);
    dispatch(FetchPatientRelCompletedCalls({ id: caseId, max: PAGE_SIZE, offset: from, serviceIds }));
  }
  // Hands the services on directly, because selectedServices still holds the former choice until
  // the next render. It begins at offset 0, as the old offset may lie beyond the end of the
  // filtered list.
  function filter(services: Id[]): void {
    setSelectedServices(services);
    fetchPage(0, services);
  }
  function turnTo(from: number): void {
    // The unfolded case belongs to the page that is being left.
    setActiveKey(undefined);
    fetchPage(from, selectedServices);
  }
  async function readReport(id: Id): Promise<void> {
    // Loaded on the first click, so the doctor's message actions are not needed just to show the
    // list.
    const { MessageListActions } = await import("../../../doctor/actions/MessageListActions");
    dispatch(MessageListActions.Actions.FetchAndReadReport(id));
  }

  // Until somebody has chosen, the boxes show every service as ticked, although the state itself
  // is still undefined.
  const services = (): ReactElement => (
    <CheckboxList
      items={specialistServices.map(({ serviceId, serviceName }) => ({ value: serviceId, label: serviceName }))}
      selectItems={selectedServices ?? specialistServices.map(({ serviceId }) => serviceId)}
      onUpdateTypeFilter={filter}
    />
  );
  return (
    <CollapsiblePanel header="Previous Vornalix Cases Completed for this patient" collapsible defaultExpanded>
      <PopoverButton placement="bottomLeft" icon={<i className="fa fa-medkit" aria-hidden="true" />} panel={services}>
        Filter By Service
      </PopoverButton>
      {completedCases.length === 0 ? (
        <EmptyListNotice glyph="info-circle">No cases found</EmptyListNotice>
      ) : (
        <Collapse
          accordion
          size="small"
          className={classes.cases}
          activeKey={activeKey}
          onChange={([key]) => setActiveKey(key)}
          items={completedCases.map((entry) => ({
            key: String(entry.id),
            label: <CaseHeading {...entry} />,
            children: <LastResponse {...entry} onReadReport={() => readReport(entry.id)} />,
          }))}
        />
      )}
      <PageButtons
        small
        mostNumbers={MOST_PAGE_NUMBERS}
        offset={offset}
        max={PAGE_SIZE}
        count={completedCasesCount}
        onFetchAtOffset={turnTo}
      />
    </CollapsiblePanel>
  );
}

function CaseHeading({ dateLastRespondedTimestamp, lastResponse }: RelatedCompletedCase): ReactElement {
  const { service, pathway, triageHub } = lastResponse ?? {};
  // Guarded because dayjs takes undefined as the present moment, which would give a case without a
  // date today's date. Without a timestamp both the date and the time stay blank.
  const responded = dateLastRespondedTimestamp ? dayjs(dateLastRespondedTimestamp) : undefined;
  return (
    <div className={classes.heading}>
      <span>
        <b>{responded?.format(SHOWN_DATE)}</b> {responded?.format("hh:mm A")}
      </span>
      <span className={classes.service}>
        <b>{service}</b>
        <small>
          {pathway}
          {triageHub && `(${triageHub})`}
        </small>
      </span>
    </div>
  );
}

/**
 * The outcome itself is the link to the full report. A case without a last response leaves the
 * cells without text instead of failing.
 */
function LastResponse({ lastResponse, onReadReport }: RelatedCompletedCase & { onReadReport: () => void }) {
  const { specialist, title, hospital, outcome } = lastResponse ?? {};
  return (
    <table className={classes.response}>
      <thead>
        <tr>
          <th>Completed By</th>
          <th>Outcome</th>
        </tr>
      </thead>
      <tbody>
        <tr>
          <td>
            {specialist}
            <br />
            {title}
            <br />
            {hospital}
          </td>
          <td>
            <TextLink onClick={onReadReport}>{outcome}</TextLink>
          </td>
        </tr>
      </tbody>
    </table>
  );
}
