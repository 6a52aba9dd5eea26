/*
 * Connects the shared organisation search to the practices in the store. It hands down the state
 * of the load and the found page, and turns a new keyword, another page or a choice into actions.
 */
import { Tag } from "antd";
import type { ReactElement } from "react";
import { OrganisationSearch } from "../../common/components/people/OrganisationSearch";
import type { StoreProps } from "../../common/immutable-store";
import type { AdministeredPractice } from "../../common/records/practices/PracticeRecord";
import { loadOf } from "../../common/reducers/loads";
import { type Persistent, plain } from "../../common/utils/store/persistent";
import type { AdminPageState } from "../../vornalixAdmin/store";
import { PracticeManagementActions } from "../actions/PracticeManagementActions";

const { SearchList, SelectItem, UpdateSearchKeyword } = PracticeManagementActions.Actions;

type SearchPanelProps = StoreProps<AdminPageState> & { onSelected?: () => void };

export function SearchPanel({ store, dispatch, onSelected }: SearchPanelProps): ReactElement {
  function search(keyword: string): void {
    dispatch(UpdateSearchKeyword(keyword));
    // Another keyword begins at the first page, as the former offset could lie beyond the end of a
    // shorter list.
    dispatch(SearchList({ offset: 0 }));
  }
  function select(practice: Persistent<AdministeredPractice>): void {
    // The list holds persistent records and the reducer persists what it is given, so the practice
    // is made plain in between.
    dispatch(SelectItem(plain<AdministeredPractice>(practice)));
    onSelected?.();
  }
  // The work text is spelt as in PracticeConfigurationPanel, for example "practice 6", so change
  // both together. With nothing selected it reads "practice undefined".
  return (
    <OrganisationSearch
      title="All practices"
      searchedBy="Search by practice name"
      what="practices"
      load={loadOf(store, "practices")}
      found={store.get("practiceManagement")}
      work={`practice ${store.get("practiceManagement").get("selectedItem")?.get("id")}`}
      marks={(practice) => (
        <>
          {practice.get("demo") && <Tag>DEMO</Tag>}
          {practice.get("testing") && <Tag>TESTING</Tag>}
        </>
      )}
      onSearch={search}
      onTurnTo={(offset) => dispatch(SearchList({ offset }))}
      onSelect={select}
    />
  );
}
