import { Button, Input } from "antd";
import type { ChangeEvent, ReactElement } from "react";
import { Loaded, Waiting } from "../../../common/components/Loaded";
import { EmptyHint } from "../../../common/components/NoResultFoundComponent";
import { PageButtons } from "../../../common/components/PagedTable/PageButtons";
import { trackEvent } from "../../../common/mixpanel";
import type { DashboardService } from "../../../common/records/DashboardData";
import type { Load } from "../../../common/reducers/loads";
import type { Persistent } from "../../../common/utils/persistent";
import { SearchGroup } from "../../../practice/containers/PracticeInbox";
import type { IntermediateTabState } from "../../reducers/dashboard/DashboardState";
import type { Column } from "./columns";
import { Filters } from "./Filters";
import classes from "./IntermediateServiceDashboard.module.css";

export type Changes = Partial<IntermediateTabState>;

export type TabBodyProps = {
  data: Persistent<IntermediateTabState>;
  load: Load;
  service: Persistent<DashboardService>;
  columns: Column[];
  isCompleted?: boolean;
  /** Looks anew, with nothing ticked off. */
  onSearch: (changes: Changes) => void;
  /** Looks within what was found. */
  onNarrow: (changes: Changes) => void;
  /** Looks for the same again. */
  onRetry: () => void;
};

const SEARCHED_BY = "Case number, referrer name, NHS number, patient name";

/** One tab: its search, its filters and a page of its cases. */
export function TabBody(props: TabBodyProps): ReactElement {
  const { data, load, onSearch, onNarrow, onRetry, columns } = props;
  const items = data.get("items");
  const count = data.get("count");
  if (data.get("busy")) {
    return (
      <section className={classes.body}>
        <Waiting />
      </section>
    );
  }

  const search = (searchKey: string): void => {
    onSearch({ searchKey });
    // Without what was typed: it may name a patient.
    trackEvent("IS - Search cases");
  };
  const showAllWhenEmptied = ({ target }: ChangeEvent<HTMLInputElement>): void => {
    if (!target.value) onSearch({ searchKey: null });
  };

  return (
    <section className={classes.body}>
      <SearchGroup>
        <h2 className="title">Search cases</h2>
        <Input.Search
          placeholder={SEARCHED_BY}
          aria-label={SEARCHED_BY}
          defaultValue={data.get("searchKey") ?? ""}
          enterButton={
            <Button type="primary" icon={<i className="fa fa-search" aria-hidden="true" />}>
              Search
            </Button>
          }
          onChange={showAllWhenEmptied}
          onSearch={search}
        />
        {count !== undefined && <div className="total">Found {count} items</div>}
      </SearchGroup>
      <Filters {...props} />
      <Loaded
        load={load}
        what="cases"
        onRetry={onRetry}
        isEmpty={!items?.size}
        empty={<EmptyHint text="No cases" className="noData" />}
      >
        <table className={classes.table}>
          <thead>
            <tr>
              {columns.map(({ title }) => (
                <th key={title}>{title}</th>
              ))}
            </tr>
          </thead>
          <tbody>
            {items?.map((row) => (
              <tr key={row.get("id")}>
                {columns.map(({ title, className, cell }) => (
                  <td key={title} className={className} data-title={title}>
                    {cell(row)}
                  </td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </Loaded>
      <PageButtons
        small
        mostNumbers={10}
        offset={data.get("offset")}
        max={data.get("max")}
        count={count ?? 0}
        onFetchAtOffset={(offset) => onNarrow({ offset })}
      />
    </section>
  );
}
