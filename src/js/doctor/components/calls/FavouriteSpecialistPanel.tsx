/*
 * Draws the favourite specialists as a list, or a hint on how to get some when there are none. The
 * persistent list is made plain once, and each person becomes a row of details, company and star.
 * The panel keeps no state: a click on a star goes straight to the callback from the props.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import { DoctorDetails } from "../../../common/components/DoctorDetails";
import { NoResultFoundComponent } from "../../../common/components/lists/NoResultFoundComponent";
import { type FavouriteCallbacks, photoOf } from "../../../common/components/PersonProfile";
import { FavouriteStar } from "../../../common/components/people/FavouriteStar";
import type { CasePerson } from "../../../common/records/cases/CaseRecord";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import classes from "./FavouriteSpecialistPanel.module.css";

type FavouriteSpecialistPanelProps = Required<Pick<FavouriteCallbacks, "updateFavouriteSpecialist">> & {
  favouriteSpecialists: List<Persistent<CasePerson>>;
};

/**
 * Made once for the module. Made while drawing, it would be a new component type each time, and
 * React would mount it anew.
 */
const NoSpecialists = NoResultFoundComponent(
  "You have no favourite specialists yet. Choose the star in a specialist's profile to keep them here.",
);

/** The specialists whom the referrer likes to ask. One whose star is taken away stays until the list is fetched anew. */
export function FavouriteSpecialistPanel(props: FavouriteSpecialistPanelProps): ReactElement {
  const { favouriteSpecialists, updateFavouriteSpecialist } = props;
  if (favouriteSpecialists.isEmpty()) return <NoSpecialists />;
  const specialists = plain<CasePerson[]>(favouriteSpecialists);
  return (
    <ul className={classes.specialists}>
      {specialists.map((specialist) => {
        const { id, company } = specialist;
        // An empty name falls through to the full name as well, which `??` would not do. Details
        // and star get the same one.
        const name = specialist.name || specialist.fullname;
        return (
          <li key={id}>
            <DoctorDetails person={{ ...specialist, name, avatar: photoOf(specialist) }} />
            <span className={classes.company}>{company}</span>
            <FavouriteStar id={id} name={name} isFavourite onChange={updateFavouriteSpecialist} />
          </li>
        );
      })}
    </ul>
  );
}
