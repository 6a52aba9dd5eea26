/*
 * Lists the referred patients of one outcome at a time, under tabs or a select that show the count
 * of each outcome. Two loads are involved, first the outcomes and then the patients of the active
 * one, and the table reports whichever currently matters. The filter, the tabs and the paging all
 * go through one action that changes the shared params; the panel itself fetches only on a retry.
 */
import type { List } from "immutable";
import { type ReactElement, type ReactNode, useState } from "react";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { DashboardPanel } from "../../../common/components/DashboardPanel";
import { Tabs } from "../../../common/components/frame/Tabs";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { TablePage } from "../../../common/components/lists/FilteredCases/TablePage";
import type { OutcomeCaseEntry, OutcomeCount, OutcomeParams } from "../../../common/records/cases/PatientFlow";
import type { Load } from "../../../common/reducers/loads";
import { pictureAddress } from "../../../common/utils/files/fileAddresses";
import { isPhone } from "../../../common/utils/screen/device";
import { useIsPhone } from "../../../common/utils/screen/useMediaQuery";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ServiceActions } from "../../actions/ServiceActions";
import { TitleButton } from "../../components/TitleButton";
import { columnsOf } from "./columns";
import { OutcomeFilter } from "./OutcomeFilter";
import classes from "./ServiceOutcomes.module.css";

const { FetchOutcomeCases, FetchOutcomes, UpdateOutcomeParams } = ServiceActions.Actions;

type Outcome = Persistent<OutcomeCount>;

type ReferredPatientPanelProps = {
  params: OutcomeParams;
  outcomes: List<Outcome>;
  /**
   * One page of the active outcome's patients, not those of all outcomes; the total for the paging
   * comes from the outcome's count.
   */
  cases: List<Persistent<OutcomeCaseEntry>>;
  /** Of the outcomes; the patients are asked for with one of them. */
  load: Load;
  casesLoad: Load;
  dispatch: Dispatch;
};

export function ReferredPatientPanel(props: ReferredPatientPanelProps): ReactElement {
  const { params, outcomes, cases, load, casesLoad, dispatch } = props;
  // Folded at first on a phone. The device matters only for this initial value, so turning or
  // resizing the screen later leaves the user's choice alone.
  const [isFilterShown, setFilterShown] = useState(!isPhone());
  const update = (changed: Partial<OutcomeParams>): unknown => dispatch(UpdateOutcomeParams(changed));
  // Undefined as long as the outcomes haven't arrived or none bears the active name; the table
  // then gets neither rows nor a count.
  const active = outcomes.find((entry) => entry.get("outcome") === params.activeOutcomeId);
  // Decides whose load the table shows and what a retry repeats. If the outcomes failed, they are
  // fetched again; if they are loaded and the patients failed, only the patients are.
  const isListed = load === "loaded" && active !== undefined;
  return (
    <DashboardPanel
      title="Referred patient list"
      titleButtons={
        <TitleButton
          title={`${isFilterShown ? "Hide" : "Show"} filter`}
          glyph={isFilterShown ? "fa-chevron-up" : "fa-chevron-down"}
          onClick={() => setFilterShown(!isFilterShown)}
        />
      }
    >
      {isFilterShown && <OutcomeFilter params={params} onUpdate={update} />}
      <OutcomeTabs
        outcomes={outcomes}
        active={params.activeOutcomeId}
        onChange={(activeOutcomeId) => update({ activeOutcomeId })}
      >
        <TablePage
          columns={columnsOf(dispatch)}
          rows={active && cases}
          what="patients"
          load={isListed ? casesLoad : load}
          onRetry={() => dispatch(isListed ? FetchOutcomeCases() : FetchOutcomes())}
          empty={
            <EmptyListNotice glyph="thumbs-up">
              {active ? "There are no patients requiring actions." : "Great! There are no referrals."}
            </EmptyListNotice>
          }
          offset={params.offset}
          max={params.max}
          count={active?.get("count")}
          onFetchAtOffset={(offset) => update({ offset })}
        />
      </OutcomeTabs>
    </DashboardPanel>
  );
}

type OutcomeTabsProps = {
  outcomes: List<Outcome>;
  /**
   * The name of the outcome, not its id, matching the keys of the tabs and the values of the
   * select.
   */
  active: string | null;
  onChange: (outcome: string) => void;
  children: ReactNode;
};

/** On a phone the outcomes stand in a list that unfolds. */
function OutcomeTabs({ outcomes, active, onChange, children }: OutcomeTabsProps): ReactElement {
  // A hook has to run at each render, so it stands before the early return. Unlike the filter's
  // first state, the layout follows the screen when it changes.
  const hasTabs = !useIsPhone();
  // Without outcomes there is no tab to hold the table, yet it must still appear, as it shows the
  // loading, the failure and the empty notice.
  if (outcomes.isEmpty()) return <>{children}</>;
  if (hasTabs) {
    // Each tab gets the same table, because its rows are those of the active outcome whichever tab
    // that is.
    const items = outcomes.toArray().map((outcome) => ({
      key: outcome.get("outcome"),
      label: <OutcomeLabel outcome={outcome} />,
      children,
    }));
    return <Tabs type="strip" items={items} shown={active ?? undefined} onChange={onChange} />;
  }
  // Options take plain text, so the icons are left out here.
  const options = outcomes.toArray().map((outcome) => ({ value: outcome.get("outcome"), label: textOf(outcome) }));
  return (
    <>
      <PlainSelect
        className={classes.outcomes}
        aria-label="Outcome"
        options={options}
        value={active ?? ""}
        onChange={onChange}
      />
      {children}
    </>
  );
}

/**
 * Gives for example "Advice (3)". Being a constant, it exists only once the module has been
 * evaluated, which is early enough for the components above, as they call it when rendering.
 */
const textOf = (outcome: Outcome): string => `${outcome.get("outcome")} (${outcome.get("count")})`;

function OutcomeLabel({ outcome }: { outcome: Outcome }): ReactElement {
  // An outcome without an icon shows its text alone. The picture has an empty alt because the text
  // beside it already says everything.
  const icon = outcome.get("icon");
  return (
    <>
      {icon && (
        <img
          className={classes.icon}
          src={pictureAddress("outcomeIcon", { fileId: icon, outcomeId: outcome.get("id") })}
          alt=""
        />
      )}
      {textOf(outcome)}
    </>
  );
}
