/*
 * Joins the table of counts with the list of cases behind the count that was asked for. It fetches
 * nothing itself: a click or a turned page goes out as a query through `onFetchCases`, and the
 * result comes back through `cases` and `load`. Local state remembers just that a list was asked
 * for and whether to scroll to it once it arrives.
 */
import type { List } from "immutable";
import { type ReactElement, useEffect, useRef, useState } from "react";
import type { CaseStatisticsRow, StatusCasePage, StatusFilter } from "../../records/figures/CaseStatistics";
import type { Id } from "../../records/people/UserRecord";
import type { Load } from "../../reducers/loads";
import type { Persistent } from "../../utils/store/persistent";
import { DashboardPanel } from "../DashboardPanel";
import { TablePage } from "../lists/FilteredCases/TablePage";
import { type CaseColumnOptions, columnsOf } from "./columns";
import { type CountColumn, StatisticsTable } from "./StatisticsTable";

type StatusCasesQuery = Pick<StatusCasePage, "filter" | "doctorId" | "offset">;

type CaseStatisticsProps = CaseColumnOptions & {
  title: string;
  /** Of the chosen people. */
  statistics: List<Persistent<CaseStatisticsRow>>;
  /** Of the cases that nobody has claimed. */
  extraStatistics?: Persistent<CaseStatisticsRow>;
  /** Its people have asked, and wait for the reports. */
  referrerMode?: boolean;
  /** Those behind one of the counts; without any when they could not be loaded. */
  cases: Persistent<StatusCasePage> | null;
  load: Load;
  offset: number;
  max: number;
  onFetchCases: (query: StatusCasesQuery) => void;
  onUpdateCasesParams: (params: { offset: number }) => void;
};

/** How far everybody's cases are, and the cases behind each count. */
export function CaseStatistics(props: CaseStatisticsProps): ReactElement {
  // Both approval flags stay within `options`, because the case buttons need them as well as the
  // count columns.
  const { title, statistics, extraStatistics, referrerMode, cases, load, offset, max, ...options } = props;
  const { requiresEmisApproval, requiresSystemOneApproval, onFetchCases, onUpdateCasesParams } = options;
  // Lets the list show its waiting state before the first page has arrived, while `cases` is still
  // null.
  const [isAsked, setIsAsked] = useState(false);
  const list = useRef<HTMLDivElement>(null);
  // Set by a click on a count but not by turning pages, so only a newly chosen list moves the
  // window. A ref, since changing it need not draw anything.
  const isListAwaited = useRef(false);
  useEffect(() => {
    if (!isListAwaited.current || !cases || load === "waiting") return;
    isListAwaited.current = false;
    // Below hundreds of people it would open out of sight.
    const top = list.current?.getBoundingClientRect().top ?? 0;
    // Brings the top of the list up to the middle of the window and never scrolls upwards. With a
    // height of 800, a top at 1500 scrolls by 1100, and one at 300 by nothing.
    window.scrollBy(0, Math.max(0, top - window.innerHeight / 2));
  }, [cases, load]);

  function showCases(filter: StatusFilter, doctorId: Id | null): void {
    setIsAsked(true);
    isListAwaited.current = true;
    onFetchCases({ filter, doctorId, offset: 0 });
  }
  // `page` is the offset of the first case, not a page number: with 10 to a page, the second one
  // is 10. Retrying passes the current offset.
  function turnTo(page: number): void {
    // The filter and doctor are taken from the page at hand, so without one there is no query to
    // repeat.
    if (!cases) return;
    onUpdateCasesParams({ offset: page });
    onFetchCases({ filter: cases.get("filter"), doctorId: cases.get("doctorId"), offset: page });
  }

  const columns: CountColumn[] = [
    {
      filter: "outstanding",
      title: referrerMode ? "Awaiting report from specialist" : "Specialist report not yet completed",
    },
    { filter: "completed", title: "Completed" },
  ];
  if (requiresEmisApproval) columns.push(approvalColumn("emisReportApproval", "EMIS"));
  if (requiresSystemOneApproval) columns.push(approvalColumn("systemOneReportApproval", "SystmOne"));
  // Ids are compared strictly, so a null `doctorId` marks the unclaimed count, and with no cases
  // loaded no count is active.
  return (
    <DashboardPanel title={title}>
      <StatisticsTable
        columns={columns}
        statistics={statistics}
        unassigned={extraStatistics}
        isShown={(filter, id) => cases?.get("filter") === filter && cases.get("doctorId") === id}
        onShow={showCases}
      />
      {(cases || (isAsked && load === "waiting")) && (
        <div ref={list}>
          <TablePage
            columns={columnsOf(options)}
            rows={cases?.get("items")}
            load={load}
            onRetry={() => turnTo(offset)}
            offset={offset}
            max={max}
            count={cases?.get("count")}
            onFetchAtOffset={turnTo}
          />
        </div>
      )}
    </DashboardPanel>
  );
}

/**
 * Standing below its use is fine: it is called during rendering, when the module has already been
 * evaluated.
 */
const approvalColumn = (filter: StatusFilter, system: string): CountColumn => ({
  filter,
  title: system,
  hint: `Pending approval before saving to ${system}`,
});
