import { List, type MapOf } from "immutable";
import type { UserEntry } from "../records/people/UserEntry";
import { patch } from "../utils/store/persistent";

/** The search for somebody to add, while its dialog is open. */
export type PersonSearch = {
  keyword: string;
  results: List<UserEntry>;
  selected: UserEntry | null;
  loading: boolean;
};

export const NEW_SEARCH: PersonSearch = { keyword: "", results: List(), selected: null, loading: false };

/** What comes after the dialog was closed is dropped. */
export const inSearch = <Search extends PersonSearch>(
  search: MapOf<Search> | null,
  fields: Partial<NoInfer<Search>>,
): MapOf<Search> | null => search && patch(search, fields);
