import { List } from "immutable";
import type { CasePerson } from "../../common/records/cases/CaseRecord";
import { giveWay, type Views } from "../../common/reducers/giveWay";
import { createReducer } from "../../common/utils/store/createReducer";
import { mapOf, type Persistent, patch, persist } from "../../common/utils/store/persistent";
import type { FavouriteSpecialistActions } from "../actions/FavouriteSpecialistActions";

export type FavouriteSpecialistsState = {
  list: List<Persistent<CasePerson>>;
  show: boolean;
  /** The variant of the list that was asked for. */
  mode: number;
};

export const INITIAL_FAVOURITE_SPECIALISTS_STATE = mapOf<FavouriteSpecialistsState>({
  list: List(),
  show: false,
  mode: 1,
});

/** The specialists whom the referrer likes to ask. */
export const favouriteSpecialists = createReducer(INITIAL_FAVOURITE_SPECIALISTS_STATE)
  .reactTo<typeof FavouriteSpecialistActions>({
    FetchedSpecialists: (state, { specialists, mode }) =>
      patch(state, { list: persist(specialists), mode, show: true }),
  })
  .reactTo<Views>(
    giveWay(
      (state) => patch(state, { list: List(), show: false }),
      // These lie over the list, which is there again when they close.
      ["FetchedSpecialists", "ShowImages", "ShowCorrespondence", "ShowVirtualConsultations"],
    ),
  )
  .build();
