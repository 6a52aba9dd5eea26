/*
 * Draws a button for each role and one for "All", where at most one role is active and no role
 * means everybody. The active button shows how many people are chosen, and a press dispatches the
 * role's id, or null for "All". Nothing is kept here: the next look of the buttons depends on new
 * props.
 */
import type { List, Set as PersistentSet } from "immutable";
import type { ReactElement } from "react";
import type { Id } from "../../../common/records/people/UserRecord";
import type { DeferredAction, Dispatch } from "../../../common/utils/store/buildActions";
import type { Holding } from "../../../common/utils/store/holding";
import { ChoiceButton, StyledButtonGroup } from "../../containers/ServiceAnalytics/StyledButtonGroup";
import { holdsRole } from "../../utils/holdsRole";
import type { ListedPerson } from "./people";

export type RoleButtonsProps = {
  /**
   * While undefined, no role is drawn and "All" stands alone.
   */
  roles: List<Holding<{ id: Id; name: string }>> | undefined;
  people: List<ListedPerson>;
  chosenPeople: PersistentSet<Id>;
  /** One at most; none stands for everybody. */
  chosenRoles: PersistentSet<Id>;
  actions: {
    SelectAnalyticsRole: (role: Id | null) => DeferredAction<unknown>;
    DeselectAnalyticsRole: (role: Id | null) => DeferredAction<unknown>;
  };
  dispatch: Dispatch;
};

/** Chooses everybody of a role, and tells how many of them are chosen. */
export function RoleButtons(props: RoleButtonsProps): ReactElement {
  const { roles, people, chosenPeople, chosenRoles, actions, dispatch } = props;
  const { SelectAnalyticsRole, DeselectAnalyticsRole } = actions;
  const isAll = chosenRoles.isEmpty();
  // Goes through the people as given, not the list shown below the buttons, and counts those who
  // are both chosen and of that role. With people 1 and 2 chosen and both consultants, the button
  // reads "Consultant (2)".
  const chosenOf = (role: Id): number =>
    people.count((person) => chosenPeople.has(person.get("id")) && holdsRole(person, role));
  return (
    <StyledButtonGroup aria-label="Roles">
      {roles?.map((role) => {
        const id = role.get("id");
        // Guards the press as well: an active role is not dispatched again.
        const active = chosenRoles.has(id);
        return (
          <ChoiceButton key={id} active={active} onClick={() => !active && dispatch(SelectAnalyticsRole(id))}>
            {role.get("name")}
            {active && inBrackets(chosenOf(id))}
          </ChoiceButton>
        );
      })}
      <ChoiceButton
        active={isAll}
        onClick={() => dispatch(isAll ? DeselectAnalyticsRole(null) : SelectAnalyticsRole(null))}
      >
        All
        {isAll && inBrackets(chosenPeople.size)}
      </ChoiceButton>
    </StyledButtonGroup>
  );
}

/**
 * The leading space parts the number from the name; at zero nothing is added, so the button shows
 * its bare name.
 */
const inBrackets = (count: number): string => (count > 0 ? ` (${count})` : "");
