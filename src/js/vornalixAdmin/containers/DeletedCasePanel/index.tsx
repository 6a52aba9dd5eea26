/*
 * Searches and pages through the deleted cases and starts a deletion by number. The text, types
 * and days are local state, while the fetched page, its offset and the ticked ids are in the
 * store, so each fetch joins the two. A new search returns to offset 0; paging, retrying and
 * narrowing pass an offset along with the current search.
 */
import { Button } from "antd";
import { type ReactElement, useEffect, useMemo, useState } from "react";
import { FilteredCases } from "../../../common/components/lists/FilteredCases";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { VornalixAdminActions } from "../../actions/VornalixAdminActions";
import type { DeletedCaseQuery } from "../../actions/VornalixAdminActions/deletedCases";
import type { AdminPageState } from "../../store";
import { columnsFor } from "./columns";
import { DeletedCaseFilters } from "./DeletedCaseFilters";

const { ChangeFilterField, DeleteCaseCallback, FetchDeletedCase, OpenDeletePopup } = VornalixAdminActions.Actions;

/**
 * The offset is left out because it comes from the fetched page; the types are required, as the
 * checkboxes need a list.
 */
export type Search = Omit<DeletedCaseQuery, "offset"> & { types: string[] };

const FIRST_SEARCH: Search = { types: ["TEXT", "CALL", "VIDEO"] };

/** Deleted cases with the reports that are kept of them. Days that nobody has chosen follow the calendar. */
export function DeletedCasePanel({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const [search, setSearch] = useState(FIRST_SEARCH);
  useEffect(() => {
    // Uses the constant and not the state, so the effect need not depend on `search` and does not
    // run again on every change.
    dispatch(FetchDeletedCase({ offset: 0, ...FIRST_SEARCH }));
  }, [dispatch]);
  const userId = store.get("user").get("id");
  // Keeps the same columns between renders until the user's id changes.
  const columns = useMemo(() => columnsFor(userId), [userId]);
  const page = store.get("vornalixAdmin").get("deletedConsultations");
  const offset = page.get("offset");

  const fetchAtOffset = (offset: number): unknown => dispatch(FetchDeletedCase({ offset, ...search }));
  const searchFor = (changes: Partial<Search>): void => {
    // Sent directly, since `search` keeps its old value until the next render. Unticking video on
    // the third page sends offset 0 with TEXT and CALL.
    const changed = { ...search, ...changes };
    setSearch(changed);
    dispatch(FetchDeletedCase({ offset: 0, ...changed }));
  };
  const deleteById = (): void => {
    const { searchKey, types, ...days } = search;
    // Holds the offset and days from the moment of the press. Text and types are taken out above,
    // and `skipParams` has the request go without the filters.
    const callback = (): unknown => dispatch(FetchDeletedCase({ offset, ...days, skipParams: true }));
    // The callback is stored before the popup opens, so that it is there for any deletion that
    // starts from it.
    dispatch(DeleteCaseCallback({ fromAdmin: true, callback }));
    dispatch(OpenDeletePopup(true));
  };
  return (
    <FilteredCases
      searchedBy="Case ID, referrer's name, NHS number, patient's name"
      searchKey={search.searchKey}
      onSearch={(searchKey) => searchFor({ searchKey })}
      filters={
        <>
          <DeletedCaseFilters
            search={search}
            choices={page}
            selected={store.get("vornalixAdmin").get("deletedCaseFilter")}
            onSearch={searchFor}
            onNarrow={(field, value) => dispatch(ChangeFilterField({ field, value, offset, ...search }))}
          />
          <Button
            type="primary"
            danger
            className="apart"
            icon={<i className="fa fa-times" aria-hidden="true" />}
            onClick={deleteById}
          >
            Delete case by ID
          </Button>
        </>
      }
      columns={columns}
      rows={page.get("items")}
      load={loadOf(store, "deletedCases")}
      onRetry={() => fetchAtOffset(offset)}
      offset={offset}
      max={page.get("max")}
      count={page.get("count")}
      onFetchAtOffset={fetchAtOffset}
    />
  );
}
