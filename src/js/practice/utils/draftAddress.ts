import type { Id } from "../../common/records/UserRecord";
import { path } from "../../common/utils/path";

/** Where a secretary completes it. */
export const draftAddress = (id: Id): string => path`/draftCases/${id}`;
