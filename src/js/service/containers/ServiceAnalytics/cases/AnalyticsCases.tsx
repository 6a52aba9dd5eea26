/*
 * Lets a user pick a case type and a state, and lists the matching cases page by page. The choices
 * go up through onFilter and come back as the filter, while the cases arrive later with their load
 * state and the question they answer. Between the two, the buttons follow the new filter and the
 * table, its headings and the counts follow the last one that was answered. The table is keyed by
 * the answered question, so a new question starts it afresh, and a repeat of the same one keeps
 * its chosen columns and opened history.
 */
import { Radio } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, type ReactNode, useState } from "react";
import { Loaded } from "../../../../common/components/lists/Loaded";
import { EmptyHint } from "../../../../common/components/lists/NoResultFoundComponent";
import { PageButtons } from "../../../../common/components/lists/PagedTable/PageButtons";
import type { AnalyticsCasePage } from "../../../../common/records/figures/AnalyticsCases";
import { CASE_STATES, type CaseState, type CaseType } from "../../../../common/records/figures/ConsultationType";
import type { AnalyticsFilter } from "../../../../common/reducers/analytics";
import type { Load } from "../../../../common/reducers/loads";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { CasesTableContainer } from "../analyticsBlocks";
import { CASE_TYPES_LABELS, FILTER_TYPE_LABELS } from "../caseTypes";
import { ChoiceButton, StyledButtonGroup } from "../StyledButtonGroup";
import classes from "./AnalyticsCases.module.css";
import { AssignedCasesTable } from "./AssignedCasesTable";
import type { CasesOwner } from "./casesOwner";
import { UnassignedCasesTable } from "./UnassignedCasesTable";

type CasePage = Persistent<AnalyticsCasePage>;

type AnalyticsCasesProps = {
  owner: CasesOwner;
  /** Those that are offered. */
  caseTypes: readonly CaseType[];
  filter: MapOf<AnalyticsFilter>;
  /** Without any as long as none has come, and when it could not be loaded. */
  cases: CasePage | null;
  load: Load;
  /** What they were asked for with. */
  question: string | undefined;
  /** Orders all of them. */
  datasetMenu: ReactNode;
  onFilter: (change: Partial<Pick<AnalyticsFilter, "caseType" | "type">>) => void;
  /** Without an offset the page that is shown. */
  onFetch: (offset?: number) => void;
};

/** The cases behind an organisation's figures, by their type and what became of them. */
export function AnalyticsCases(props: AnalyticsCasesProps): ReactElement {
  const { owner, caseTypes, filter, cases, load, question, datasetMenu, onFilter, onFetch } = props;
  // Until the next page has come, the former one is still about what was chosen before. The same one takes away nothing
  // when it comes again by itself.
  const [shown, setShown] = useState({ question, filter });
  // Set while rendering, so React renders again with the new pair before its children are drawn.
  // The comparison ends the repetition: once shown has the question, the condition is false. While
  // loading or after a failure the old pair stays.
  if (load === "loaded" && shown.question !== question) setShown({ question, filter });
  // Cancelled cases share the table of the unassigned ones, since only "assigned" is told apart
  // here.
  const Table = shown.filter.get("type") === "assigned" ? AssignedCasesTable : UnassignedCasesTable;

  const caseType = filter.get("caseType");
  const count = cases?.get("count") ?? 0;
  // Counts belong to a case type, not to a state. Going from connected to cancelled calls keeps
  // the numbers, but going from CALL to TEXT drops them until the cases of TEXT have come.
  const isCounted = shown.filter.get("caseType") === caseType;
  const typeButton = (type: CaseType): ReactElement => (
    <ChoiceButton key={type} active={type === caseType} onClick={() => onFilter({ caseType: type })}>
      {CASE_TYPES_LABELS[type]}
    </ChoiceButton>
  );
  // Gives a list of one or none, so that flatMap leaves out a state the type does not have.
  const stateChoice = (state: CaseState): { value: CaseState; label: string }[] => {
    const label = FILTER_TYPE_LABELS[caseType][state];
    // TEXT and EMAIL have no label for cancelled cases, so they get two radios where calls get
    // three.
    if (!label) return [];
    // The state's name leads to its count: "unassigned" reads unassignedCount, and 2 gives "Calls
    // not connected (2)".
    return [{ value: state, label: cases && isCounted ? `${label} (${cases.get(`${state}Count`)})` : label }];
  };
  return (
    <CasesTableContainer>
      <div className={classes.choices}>
        <StyledButtonGroup aria-label="Calls">{caseTypes.filter(isCall).map(typeButton)}</StyledButtonGroup>
        <StyledButtonGroup aria-label="Others">
          {caseTypes.filter((type) => !isCall(type)).map(typeButton)}
        </StyledButtonGroup>
      </div>
      <div className={classes.choices}>
        <Radio.Group
          aria-label="Cases shown"
          value={filter.get("type")}
          options={CASE_STATES.flatMap(stateChoice)}
          onChange={({ target }) => onFilter({ type: target.value })}
        />
        {count > 0 && <div className={classes.dataset}>{datasetMenu}</div>}
      </div>
      <Loaded
        load={load}
        what="cases"
        onRetry={() => onFetch()}
        isEmpty={count === 0}
        empty={<EmptyHint text="No cases were found during this time period" className="noData" />}
      >
        {cases && <Table key={shown.question} cases={cases} caseType={shown.filter.get("caseType")} {...owner} />}
      </Loaded>
      {cases && (
        <PageButtons
          small
          mostNumbers={10}
          offset={cases.get("offset")}
          max={cases.get("max")}
          count={count}
          onFetchAtOffset={onFetch}
        />
      )}
    </CasesTableContainer>
  );
}

/**
 * Matches CALLALL, CALL and CALLBACK. VIDEO falls into the other button group, although its states
 * are labelled like those of calls.
 */
const isCall = (type: CaseType): boolean => type.startsWith("CALL");
