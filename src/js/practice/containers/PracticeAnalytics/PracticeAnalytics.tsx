/*
 * Draws the practice's figures as a filter above four tabs. The filter and the tabs share the
 * practice state in the store: the filter reads its choices from there and dispatches the
 * practice's actions, and the tabs show what that state holds. Two of the tabs wrap their content
 * in a component that is given the fetching action; the other two receive the store and look after
 * their own content. The open tab is kept in the store as well, so it does not depend on this
 * component staying mounted.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { FilteredReports } from "../../../common/components/figures/FilteredReports";
import { ReportedFigures } from "../../../common/components/figures/ReportedFigures";
import type { StoreProps } from "../../../common/immutable-store";
import type { AnalyticsTab } from "../../../common/reducers/analytics";
import type { Holding } from "../../../common/utils/store/holding";
import { periods } from "../../../common/utils/times/periods";
import { ReportFilter } from "../../../service/components/ReportFilter";
import type { ListedPerson } from "../../../service/components/ReportFilter/people";
import { StyledTabs } from "../../../service/containers/ServiceAnalytics/analyticsBlocks";
import { PracticeActions } from "../../actions/PracticeActions";
import type { PracticePageState } from "../../store";
import { peopleOf } from "../../utils/peopleOf";
import { PracticeCaseStatistics } from "../PracticeCaseStatistics";
import { PracticeCasesTable } from "../PracticeCasesTable";
import { PracticeHeadingRow } from "../PracticeHeadingRow";
import { PracticeReferrerStatistics } from "../PracticeReferrerStatistics";
import { StatisticPanels } from "./panels";

const { FetchPracticeAnalytics, FetchPracticeReferrerStatistics, SelectPracticeAnalyticsTab } = PracticeActions.Actions;

type Props = StoreProps<PracticePageState>;
/**
 * The people may come from the report or from the practice itself; this type names just what the
 * filter needs of either.
 */
type People = List<ListedPerson & Holding<{ isDoctor?: boolean }>>;

/** The figures of a practice. */
export function PracticeAnalytics({ store, dispatch }: Props): ReactElement | null {
  const practice = store.get("practice");
  const selected = practice.get("selected");
  if (!selected) return null;
  // People named by the report take precedence, even when that list is empty, because the fallback
  // applies only to null or undefined. The filter then offers those marked as doctors.
  const people: People = practice.get("reportedPeople") ?? peopleOf(selected);
  return (
    <FilteredReports
      heading={<PracticeHeadingRow practice={selected} user={store.get("user")} dispatch={dispatch} />}
      filter={
        <ReportFilter
          periods={periods}
          chosen={practice}
          roles={selected.get("roles")}
          people={people.filter((person) => person.get("isDoctor"))}
          nobody="There are no clinicians in this GP Practice."
          actions={PracticeActions.Actions}
          dispatch={dispatch}
        />
      }
    >
      <Reports store={store} dispatch={dispatch} />
    </FilteredReports>
  );
}

function Reports(props: Props): ReactElement | null {
  const { store, dispatch } = props;
  const practice = store.get("practice");
  const selected = practice.get("selected");
  // The caller has checked this already, but the store is read afresh here and the referral panel
  // needs a practice that is surely there.
  if (!selected) return null;
  // Either may still be missing, in which case its tab passes no panel to the wrapper. The names
  // given to the wrappers below match these two store entries, so a renamed entry must change in
  // both places.
  const [analytics, referrals] = [practice.get("analytics"), practice.get("referrerStatistics")];
  // The tab keys have to be valid AnalyticsTab values, as the cast in onChange hides a wrong one
  // from the compiler. Just the first tab asks to be destroyed when hidden, so its panels are
  // mounted anew on return.
  return (
    <StyledTabs
      animated={false}
      activeKey={practice.get("analyticsTab")}
      onChange={(tab) => dispatch(SelectPracticeAnalyticsTab(tab as AnalyticsTab))}
      items={[
        {
          key: "statistics",
          label: "Analytics",
          destroyOnHidden: true,
          children: (
            <ReportedFigures {...props} name="analytics" fetch={FetchPracticeAnalytics}>
              {analytics && <StatisticPanels analytics={analytics} />}
            </ReportedFigures>
          ),
        },
        {
          key: "cases",
          label: "Case status",
          children: <PracticeCaseStatistics store={store} dispatch={dispatch} />,
        },
        { key: "data", label: "Data", children: <PracticeCasesTable store={store} dispatch={dispatch} /> },
        {
          key: "referrer",
          label: "Referrals",
          children: (
            <ReportedFigures {...props} name="referrerStatistics" fetch={FetchPracticeReferrerStatistics}>
              {referrals && <PracticeReferrerStatistics data={referrals} practice={selected} />}
            </ReportedFigures>
          ),
        },
      ]}
    />
  );
}
