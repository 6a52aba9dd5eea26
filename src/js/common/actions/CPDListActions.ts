import { buildActions, SimpleAction } from "../utils/buildActions";
import type { Fields } from "../utils/persistent";

type CPDPage = { cpds: Fields[]; state: string; offset: number; count: number; keyword: string };

/** The user's records of continuing professional development. */
export const CPDListActions = buildActions({
  FetchedCPDs: SimpleAction<CPDPage>(),
});
