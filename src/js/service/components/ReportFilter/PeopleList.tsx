/*
 * Draws a list of people with a checkbox for each and a "Select All" row above them. What is
 * ticked comes from the chosen ids in the props, and a press dispatches an action instead of
 * changing anything here. The rows come from listedPeople, which drops repeated ids, keeps the
 * chosen roles and sorts, so the order and the ids sent by "Select All" follow from it.
 */
import type { List, Set as PersistentSet } from "immutable";
import { memo, type ReactElement } from "react";
import { Checkbox } from "../../../common/components/controls/Checkbox";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import type { Id } from "../../../common/records/people/UserRecord";
import type { DeferredAction, Dispatch } from "../../../common/utils/store/buildActions";
import { haveEqualProps } from "../../../common/utils/store/haveEqualProps";
import { Person, PersonName } from "../../containers/ServiceAnalytics/analyticsBlocks";
import { type ListedPerson, listedPeople } from "./people";
import classes from "./ReportFilter.module.css";

export type PeopleListProps = {
  people: List<ListedPerson>;
  chosenPeople: PersistentSet<Id>;
  chosenRoles: PersistentSet<Id>;
  nobody: string;
  /**
   * Both take a list, so that one row and "Select All" can share them.
   */
  actions: {
    SelectAnalyticsDoctor: (people: Id[]) => DeferredAction<unknown>;
    DeselectAnalyticsDoctor: (people: Id[]) => DeferredAction<unknown>;
  };
  dispatch: Dispatch;
};

/** Chooses people one by one. It is long, and has no part in what is typed above it. */
export const PeopleList = memo(function PeopleList(props: PeopleListProps): ReactElement {
  const { people, chosenPeople, chosenRoles, nobody, actions, dispatch } = props;
  const { SelectAnalyticsDoctor, DeselectAnalyticsDoctor } = actions;
  const listed = listedPeople(people, chosenRoles);
  // Also reached when there are people but none of them holds a chosen role.
  if (listed.isEmpty()) return <EmptyListNotice glyph="warning">{nobody}</EmptyListNotice>;

  // The ids keep the order of the rows: with Dean, Osei and then Bell, who was removed, "Select
  // All" sends 3, 2, 1 for the people of the test.
  const ids = listed.map((person) => person.get("id")).toArray();
  // The empty list has been dealt with above, so there is at least one id here and an empty choice
  // can't count as everybody.
  const areAllChosen = chosenPeople.size === ids.length;
  // The second argument is the state wanted, not the present one; callers therefore pass the
  // opposite of what is ticked.
  const choose = (chosen: Id[], isChosen: boolean): unknown =>
    dispatch(isChosen ? SelectAnalyticsDoctor(chosen) : DeselectAnalyticsDoctor(chosen));
  return (
    <ul className={classes.people}>
      <li>
        <Checkbox
          className={classes.row}
          checked={areAllChosen && ids.some((id) => chosenPeople.has(id))}
          onChange={() => choose(areAllChosen ? [...chosenPeople] : ids, !areAllChosen)}
        >
          <b className={classes.detail}>Select All</b>
        </Checkbox>
      </li>
      {listed.map((person) => {
        // It is the row's key as well, which has to be unique among the rows; listedPeople sees to
        // that by dropping a second entry of the same id.
        const id = person.get("id");
        const isChosen = chosenPeople.has(id);
        return (
          <li key={id}>
            <Checkbox className={classes.row} checked={isChosen} onChange={() => choose([id], !isChosen)}>
              <Person removed={person.get("removed")}>
                <DoctorAvatar user={person} middle hideOverlay />
                <PersonName>
                  {person.get("fullname")} <Departure person={person} />
                  <div className={classes.detail}>{person.get("introduction")}</div>
                </PersonName>
              </Person>
            </Checkbox>
          </li>
        );
      })}
    </ul>
  );
}, haveEqualProps);

function Departure({ person }: { person: ListedPerson }): ReactElement | null {
  // This is tested first, so somebody both archived and removed is shown as archived.
  if (person.get("archived")) return <span className={classes.departure}>Account archived</span>;
  if (!person.get("removed")) return null;
  return (
    <span className={classes.departure}>
      <i className="fa fa-trash" aria-hidden="true" /> Removed
    </span>
  );
}
