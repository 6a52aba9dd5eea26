/** Whether a specialist is one of the user's favourites, and of how many users. */
export type FavouriteMark = { isFavourite: boolean; favouriteCount?: number };
