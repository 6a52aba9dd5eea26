import type { Id } from "../records/UserRecord";
import type { Persistent } from "../utils/persistent";

/** What a person chip or card knows of a person; what is not named here goes with it unchanged. */
export type Person = {
  id?: Id;
  name?: string;
  fullname?: string;
  /** The job title. */
  introduction?: string | null;
  /** Addresses of pictures. */
  avatar?: string | null;
  logo?: string | null;
  [detail: string]: unknown;
};

export type FavouriteCallbacks = {
  updateFavouriteSpecialist?: (id: Id, isFavourite: boolean) => Promise<unknown>;
  isFavouriteSpecialist?: (id: Id) => boolean;
};

type PersonProfileProps = FavouriteCallbacks & {
  person: Persistent<Person>;
  show: boolean;
  onHide: () => void;
  isAdmin?: boolean;
};

/** The place of the profile card that opens on a person. */
export function PersonProfile(_props: PersonProfileProps): null {
  return null;
}
