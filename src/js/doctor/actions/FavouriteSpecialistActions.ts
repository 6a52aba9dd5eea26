import type { CasePerson } from "../../common/records/CaseRecord";
import { buildActions, SimpleAction } from "../../common/utils/buildActions";

/** The specialists whom the referrer likes to ask. */
export const FavouriteSpecialistActions = buildActions({
  FetchSpecialists: SimpleAction<{ mode: number }>(),
  FetchedSpecialists: SimpleAction<{ specialists: CasePerson[]; mode: number }>(),
});
