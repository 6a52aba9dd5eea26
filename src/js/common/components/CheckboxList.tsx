/*
 * Shows checkbox lists whose ticked values live in the parent: one for plain labelled values, one
 * for clinicians with an extra box for all of them. A click computes the complete next selection
 * and hands it to `onUpdateTypeFilter`; the ticks change once the parent passes it back as
 * `selectItems`.
 */
import type { ReactElement, ReactNode } from "react";
import type { ServiceMember } from "../records/IntermediateCases";
import type { Holding } from "../utils/holding";
import classes from "./CheckboxList.module.css";
import { type AvatarUser, DoctorAvatar } from "./DoctorAvatar";

type CheckboxListProps<Value> = {
  items: readonly { value: Value; label: string }[];
  /** The values that are ticked. */
  selectItems: readonly Value[];
  onUpdateTypeFilter: (selected: Value[]) => void;
};

export function CheckboxList<Value extends string | number>(props: CheckboxListProps<Value>): ReactElement {
  const { items, selectItems, onUpdateTypeFilter } = props;
  return (
    <div className={classes.list}>
      {items.map(({ value, label }) => (
        <Choice
          key={value}
          checked={selectItems.includes(value)}
          onChange={() => onUpdateTypeFilter(toggled(selectItems, value))}
        >
          {label}
        </Choice>
      ))}
    </div>
  );
}

type ListedUser = AvatarUser & Holding<Pick<ServiceMember, "id" | "firstName" | "surname">>;
type UserId = ServiceMember["id"];

type CheckboxUserListProps = {
  /** For the box that ticks all of them, or none. */
  title?: string;
  items: readonly ListedUser[];
  selectItems: readonly UserId[];
  onUpdateTypeFilter: (selected: UserId[]) => void;
};

export function CheckboxUserList(props: CheckboxUserListProps): ReactElement | null {
  const { title, items, selectItems, onUpdateTypeFilter } = props;
  // Without this return an empty list would count as fully ticked, since 0 equals 0.
  if (items.length === 0) return null;
  // Only the counts are compared, so `selectItems` must hold ids from `items`, each once. With 2
  // of 3 users ticked, a click selects all 3; the next one sends an empty array.
  const areAllTicked = selectItems.length === items.length;
  const toggleAll = (): void => onUpdateTypeFilter(areAllTicked ? [] : items.map((user) => user.get("id")));
  return (
    <div className={classes.list}>
      <Choice checked={areAllTicked} onChange={toggleAll}>
        {title ?? `All active clinicians in Vornalix Practice(${items.length})`}
      </Choice>
      {items.map((user) => (
        <Choice
          key={user.get("id")}
          checked={selectItems.includes(user.get("id"))}
          onChange={() => onUpdateTypeFilter(toggled(selectItems, user.get("id")))}
        >
          <DoctorAvatar
            user={user}
            small
            hideOverlay
            showJobTitle
            caption={`${user.get("firstName")} ${user.get("surname")}`}
          />
        </Choice>
      ))}
    </div>
  );
}

type ChoiceProps = { checked: boolean; onChange: () => void; children: ReactNode };

/**
 * The label wraps the input, so a click on the text or avatar ticks the box too.
 */
function Choice({ checked, onChange, children }: ChoiceProps): ReactElement {
  return (
    <label className={classes.choice}>
      <input type="checkbox" checked={checked} onChange={onChange} />
      {children}
    </label>
  );
}

/**
 * Builds a new array and leaves the given one untouched; a newly ticked value goes to the end.
 * From [3, 5], toggling 5 gives [3] and toggling 7 gives [3, 5, 7].
 */
const toggled = <Value,>(selected: readonly Value[], value: Value): Value[] =>
  selected.includes(value) ? selected.filter((each) => each !== value) : [...selected, value];
