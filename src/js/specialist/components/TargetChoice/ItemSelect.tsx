/*
 * Draws a drop-down list of named records, in groups or not, and hands back the chosen record
 * itself instead of its id. The choice is the parent's: it comes in as the value and goes out
 * through the callback.
 */
import type { ComponentProps, ReactElement } from "react";
import type { Id } from "../../../common/records/people/UserRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import classes from "./TargetChoice.module.css";

type Item = { id: Id; name: string };

export type ItemGroup<Chosen extends Item> = { label?: string; items: Chosen[] };

type ItemSelectProps<Chosen extends Item> = Pick<ComponentProps<"select">, "id" | "aria-label"> & {
  /** The first entry, which takes the choice back. */
  prompt: string;
  /** Those without a label stand by themselves. */
  groups: ItemGroup<Chosen>[];
  /**
   * Without it the prompt is shown, whose value is the empty string.
   */
  value?: Chosen;
  onChange: (item: Chosen | undefined) => void;
};

/** One of some records, chosen by name. */
export function ItemSelect<Chosen extends Item>(props: ItemSelectProps<Chosen>): ReactElement {
  const { prompt, groups, value, onChange, ...attributes } = props;
  // Needed for the way back: the browser gives the value as text, "21" for id 21, and the record
  // is looked up across all groups. The prompt's empty value should match none, which gives
  // undefined.
  const items = groups.flatMap((group) => group.items);
  return (
    <>
      <select
        {...attributes}
        className={classes.select}
        value={String(value?.id ?? "")}
        onChange={(event) => onChange(items.find(({ id }) => isSameId(id, event.target.value)))}
      >
        <option value="">{prompt}</option>
        {groups.map(({ label, items: members }) => {
          const options = members.map(({ id, name }) => (
            <option key={id} value={id}>
              {name}
            </option>
          ));
          return label ? (
            <optgroup key={label} label={label}>
              {options}
            </optgroup>
          ) : (
            options
          );
        })}
      </select>
      {items.length === 0 && <p className={classes.none}>There is nothing to choose from.</p>}
    </>
  );
}
