import type { List, MapOf } from "immutable";
import { type ComponentType, memo, type ReactElement } from "react";
import { PagedTable } from "../../../common/components/lists/PagedTable";
import type { Page } from "../../../common/components/lists/PagedTable/Pager";
import { NoDraftFoundComponent, NoResultFoundComponent } from "../../../common/components/TableCells";
import type { CaseRow } from "../../../common/components/TableCells/rows";
import type { Load } from "../../../common/reducers/loads";
import type { UserState } from "../../../common/reducers/user";
import { classNames } from "../../../common/utils/screen/styled";
import { type ColumnOptions, columnNames } from "./columnNames";
import { type CellContext, describeColumns } from "./columns";

export type CaseTableProps = Page &
  CellContext &
  Omit<ColumnOptions, "offersSync"> & {
    load?: Load;
    /** The cases of the page. */
    items: List<CaseRow>;
    /** A class that tells the list, such as "messages". */
    mode?: string;
    user?: MapOf<UserState>;
    /** Stands in place of an empty table instead of its own words. */
    customNoDataComponent?: ComponentType;
    onFetchAtOffset?: (offset: number) => void;
  };

type OpenableProps = CaseTableProps & { onOpen: (call: CaseRow) => void };

/** The cases as rows. The table is long, so it is drawn again only when something in it has changed. */
export const CaseTable = memo(function CaseTable(props: OpenableProps): ReactElement {
  const { items, load, offset, max, count, mode, user, isOutstanding, isDrafts, selectable, onOpen, onFetchAtOffset } =
    props;
  const columns = describeColumns(props);
  const shown = columnNames({ ...props, offersSync: user && approvesReports(user) });
  const NoData = isDrafts ? NoDraftFoundComponent : NoResultFoundComponent(isOutstanding === true);

  return (
    <PagedTable
      className={classNames(
        "doctor",
        mode,
        isOutstanding && "outstanding",
        isDrafts && "drafts",
        selectable && "selectable",
      )}
      columns={shown.map((name) => columns[name])}
      load={load}
      rows={items}
      offset={offset}
      max={max}
      count={count}
      onRowClick={onOpen}
      onFetchAtOffset={onFetchAtOffset}
      NoData={props.customNoDataComponent ?? NoData}
    />
  );
});

/** Somebody at the user's practices has to let the reports into the GP system. */
function approvesReports(user: MapOf<UserState>): boolean {
  const isByHand = (mode: string | undefined): boolean => mode === "RequiresApproval";
  const practices = user.get("practices");
  return Boolean(
    user.get("isSecretary") ||
      practices?.some((each) => isByHand(each.get("emisReportMode")) || isByHand(each.get("systemOneReportMode"))),
  );
}
