/*
 * Lets an assistant pick the clinician a case is written for. The practice's clinicians are
 * fetched once for each practice id, sorted and kept here, and typing then filters that list in
 * the browser. The parent holds the choice and gets the whole entry, or null when it is cleared.
 */
import { type RefSelectProps, Select } from "antd";
import { type ReactElement, useEffect, useId, useRef, useState } from "react";
import { DoctorItem } from "../../common/components/DoctorItem";
import type { UserEntry } from "../../common/records/UserEntry";
import type { Id } from "../../common/records/UserRecord";
import type { Dispatch } from "../../common/utils/buildActions";
import { searchText } from "../../common/utils/searchText";
import { classNames } from "../../common/utils/styled";
import { LiveCallActions } from "../actions/LiveCallActions";
import classes from "./ClinicianSelect.module.css";

type ClinicianSelectProps = {
  practiceId: Id | null | undefined;
  selected: UserEntry | null;
  dispatch: Dispatch;
  onSelect: (clinician: UserEntry | null) => void;
};

/** For which clinician of the practice an assistant writes the case. */
export function ClinicianSelect({ practiceId, selected, dispatch, onSelect }: ClinicianSelectProps): ReactElement {
  const labelId = useId();
  const select = useRef<RefSelectProps>(null);
  const [clinicians, setClinicians] = useState<UserEntry[]>([]);
  const [active, setActive] = useState<Id | null>(null);

  // An empty keyword is sent because narrowing happens later, on the client. Without a practice id
  // no search is made.
  useEffect(() => {
    if (!practiceId) return;
    const { SearchForDoctors } = LiveCallActions.Actions;
    // Sorting works in place, so the options are copied first to leave the array of the caller
    // alone.
    const show = ({ options }: { options: UserEntry[] }): void => setClinicians([...options].sort(byFullName));
    dispatch(SearchForDoctors({ keyword: "", practiceId, callback: show }));
  }, [dispatch, practiceId]);

  const choose = (id: Id | undefined): void => {
    // Clearing the field gives undefined, which matches no clinician and so becomes null.
    onSelect(clinicians.find((clinician) => clinician.id === id) ?? null);
    select.current?.blur();
  };

  // Searching is off once somebody is chosen. The chosen clinician is drawn from the prop and not
  // from the options, so it does not depend on the list having arrived.
  return (
    <div>
      <p id={labelId}>Please select the clinician you're creating this case for</p>
      <Select<Id, { value: Id; clinician: UserEntry }>
        ref={select}
        className={classNames(classes.select, selected && classes.chosen)}
        classNames={{ popup: { root: classes.list } }}
        aria-labelledby={labelId}
        placeholder="Enter name / e-mail address of clinician"
        notFoundContent="No clinician found matching the keyword"
        allowClear
        suffix={selected ? null : undefined}
        showSearch={
          !selected && { filterOption: (keyword, option) => option !== undefined && fits(keyword, option.clinician) }
        }
        options={clinicians.map((clinician) => ({ value: clinician.id, clinician }))}
        optionRender={({ data }) => <DoctorItem option={data.clinician} isFocused={data.value === active} />}
        labelRender={() => selected && <DoctorItem value={selected} onSelect={() => onSelect(null)} />}
        value={selected?.id ?? null}
        onActive={setActive}
        onChange={choose}
      />
    </div>
  );
}

/** By first name, then by surname, in plain character order: capitals come before small letters. */
function byFullName(one: UserEntry, other: UserEntry): number {
  // Equal first names give 0, which is falsy, so the surname decides.
  return inOrder(one.firstName, other.firstName) || inOrder(one.surname, other.surname);
}

/**
 * Gives -1, 0 or 1. For "Zoe" and "adam" it is 0 - 1 = -1, so "Zoe" comes first. An undefined name
 * counts as empty and sorts before the others.
 */
const inOrder = (one = "", other = ""): number => Number(one > other) - Number(one < other);

/**
 * Keyword and text go through the same searchText before they are compared, and a match anywhere
 * in the e-mail address or the full name is enough.
 */
function fits(keyword: string, { email, fullname }: UserEntry): boolean {
  return [email, fullname].some((text) => searchText(text).includes(searchText(keyword)));
}
