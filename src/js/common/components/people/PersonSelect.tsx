/*
 * Draws an antd Select in which one person is picked from the list the parent hands in, and which
 * then shows that person in place of the search text. The choice lives with the parent: it comes
 * in as `selected`, and changes go out through `onSelect`. The state kept here is just which
 * option is highlighted.
 */
import { type RefSelectProps, Select, type SelectProps } from "antd";
import { type ReactElement, useRef, useState } from "react";
import type { UserEntry } from "../../records/people/UserEntry";
import type { Id } from "../../records/people/UserRecord";
import { classNames } from "../../utils/screen/styled";
import { DoctorItem } from "./DoctorItem";
import classes from "./PersonSelect.module.css";

/** The label is read out. */
type Option = { value: Id; label: string | undefined; person: UserEntry };
type Look = Pick<
  SelectProps<Id, Option>,
  "aria-label" | "aria-labelledby" | "placeholder" | "notFoundContent" | "onInputKeyDown"
>;

type PersonSelectProps = Look & {
  people: UserEntry[];
  selected: UserEntry | null;
  /** How typed text finds them. */
  search: Extract<SelectProps<Id, Option>["showSearch"], object>;
  onSelect: (person: UserEntry | null) => void;
};

/** One of several people. A click on the chosen one takes the choice back. */
export function PersonSelect({ people, selected, search, onSelect, ...look }: PersonSelectProps): ReactElement {
  const select = useRef<RefSelectProps>(null);
  // Id of the option that the Select reports as highlighted; its item is drawn as focused.
  const [active, setActive] = useState<Id | null>(null);

  // Clearing passes undefined, so nobody is found, the parent gets null and the focus goes to the
  // field, ready for another name. Once a person is found the field gives up the focus.
  const choose = (id: Id | undefined): void => {
    const person = people.find((each) => each.id === id);
    onSelect(person ?? null);
    if (person) select.current?.blur();
    else select.current?.focus();
  };

  return (
    <Select<Id, Option>
      {...look}
      ref={select}
      className={classNames(classes.select, selected && classes.chosen)}
      classNames={{ popup: { root: classes.list } }}
      allowClear
      suffix={selected ? null : undefined}
      showSearch={!selected && search}
      options={people.map((person) => ({ value: person.id, label: person.fullname, person }))}
      optionRender={({ data }) => <DoctorItem option={data.person} isFocused={data.value === active} />}
      labelRender={() => selected && <DoctorItem value={selected} onSelect={() => onSelect(null)} />}
      value={selected?.id ?? null}
      onActive={setActive}
      onChange={choose}
    />
  );
}
