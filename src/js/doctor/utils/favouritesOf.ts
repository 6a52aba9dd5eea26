/*
 * Binds the favourite actions to a dispatch, so that a specialist's card can ask about and change
 * favourites without knowing the store.
 */
import type { FavouriteCallbacks } from "../../common/components/PersonProfile";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { FavouriteSpecialistActions } from "../actions/FavouriteSpecialistActions";

type Favourites = Required<Omit<FavouriteCallbacks, "onShowFavourites">>;

/** What a specialist's card needs to keep the referrer's favourites. */
export function favouritesOf(dispatch: Dispatch): Favourites {
  const { AddFavouriteSpecialist, IsFavouriteSpecialist, RemoveFavouriteSpecialist } =
    FavouriteSpecialistActions.Actions;
  return {
    isFavouriteSpecialist: (id) => dispatch(IsFavouriteSpecialist(id)),
    // isFavourite is the state before the change: true removes the specialist and false adds them.
    updateFavouriteSpecialist: (id, isFavourite) =>
      dispatch(isFavourite ? RemoveFavouriteSpecialist(id) : AddFavouriteSpecialist(id)),
  };
}
