/*
 * Connects the general organisation search to the hospitals in the store. Searching, turning pages
 * and selecting become actions, and the results come back through the store's state.
 */
import type { ReactElement } from "react";
import { OrganisationSearch } from "../../common/components/people/OrganisationSearch";
import type { StoreProps } from "../../common/immutable-store";
import type { HospitalRecord } from "../../common/records/administration/HospitalRecord";
import { loadOf } from "../../common/reducers/loads";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import type { AdminPageState } from "../../vornalixAdmin/store";
import { HospitalManagementActions } from "../actions/HospitalManagementActions";

const { SearchHospitalList, SelectHospitalItem, UpdateHospitalSearchKeyword } = HospitalManagementActions.Actions;

type SearchPanelProps = StoreProps<AdminPageState> & { onSelected?: () => void };

export function SearchPanel({ store, dispatch, onSelected }: SearchPanelProps): ReactElement {
  // The keyword goes into the state first, where the search reads it. A new keyword starts at page
  // 0, since the page reached for the old one may not exist in the new result. Turning pages
  // passes the offset alone and so keeps the keyword.
  function search(keyword: string): void {
    dispatch(UpdateHospitalSearchKeyword(keyword));
    dispatch(SearchHospitalList({ offset: 0 }));
  }
  function select(hospital: Persistent<HospitalRecord>): void {
    // The list holds persistent records while the action carries a plain one; the reducer makes it
    // persistent again.
    dispatch(SelectHospitalItem(plain<HospitalRecord>(hospital)));
    onSelected?.();
  }
  return (
    <OrganisationSearch
      title="All hospitals"
      searchedBy="Search by hospital name"
      what="hospitals"
      load={loadOf(store, "hospitals")}
      found={store.get("hospitalManagement")}
      work={`hospital ${store.get("hospitalManagement").get("selectedItem")?.get("id")}`}
      onSearch={search}
      onTurnTo={(offset) => dispatch(SearchHospitalList({ offset }))}
      onSelect={select}
    />
  );
}
