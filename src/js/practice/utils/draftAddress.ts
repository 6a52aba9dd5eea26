import type { Id } from "../../common/records/people/UserRecord";
import { path } from "../../common/utils/server/path";

/** Where a secretary completes it. */
export const draftAddress = (id: Id): string => path`/draftCases/${id}`;
