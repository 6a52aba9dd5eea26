/*
 * Shows the outbox page by page, with a button above it that releases every case at once. The rows
 * are masked by rowsOf, and their buttons come from the actions of the screen. Paging and retrying
 * both fetch through turnTo, so they ask for the same kind of list.
 */
import { Button } from "antd";
import { memo } from "react";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { TablePage } from "../../../common/components/lists/FilteredCases/TablePage";
import type { Load } from "../../../common/reducers/loads";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import { ServiceActions } from "../../actions/ServiceActions";
import type { ShownPage } from "../../actions/ServiceActions/ersLists";
import { outboxColumns, type RowActions } from "./columns";
import { rowsOf } from "./masking";
import classes from "./ServiceErsOutbox.module.css";

const { FetchErsConsultation, ReleaseErsCases } = ServiceActions.Actions;

type ErsOutboxTableProps = {
  data: Persistent<ShownPage>;
  load: Load;
  isMaskedPatient: boolean;
  actions: RowActions;
  dispatch: Dispatch;
};

/** Cases that are to become referrals, until a manager sends them. */
export const ErsOutboxTable = memo(function ErsOutboxTable(props: ErsOutboxTableProps) {
  const { data, load, isMaskedPatient, actions, dispatch } = props;
  const [offset, count] = [data.get("offset"), data.get("count")];
  // The argument is an offset, not a page number. A retry passes the current one: if the page at
  // offset 20 failed to load, 20 is asked for again. The outer void drops what dispatch returns.
  const turnTo = (page: number): void => void dispatch(FetchErsConsultation({ offset: page, submitted: false }));
  // The button stays away while the count is unknown or zero. It sends null for cases, not the ids
  // on this page, since count may go beyond the rows shown; the button in a row sends a list with
  // one id.
  return (
    <>
      {count !== undefined && count > 0 && (
        <div className={classes.releaseAll}>
          <Button type="primary" onClick={() => dispatch(ReleaseErsCases({ cases: null }))}>
            Release all {count} cases to eRs
          </Button>
        </div>
      )}
      <TablePage
        columns={outboxColumns(actions)}
        rows={rowsOf(data, isMaskedPatient)}
        load={load}
        onRetry={() => turnTo(offset)}
        empty={
          <EmptyListNotice glyph="thumbs-up">
            Great! There are no more new referrals or dEvedude requests.
          </EmptyListNotice>
        }
        offset={offset}
        max={data.get("max")}
        count={count}
        onFetchAtOffset={turnTo}
      />
    </>
  );
});
