import type { MapOf } from "immutable";
import type { CasePerson } from "../../../common/records/cases/CaseRecord";
import type { UserState } from "../../../common/reducers/user";

/** For a preview: the server names whoever writes a report only when the case is opened again. */
export const writerOf = (user: MapOf<UserState>): CasePerson => ({
  ...(user.toJS() as CasePerson),
  name: user.get("fullname") ?? "",
});
