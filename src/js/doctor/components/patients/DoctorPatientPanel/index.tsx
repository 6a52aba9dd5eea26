/*
 * Shows the practice's patients with a search box, a choice of order and a training filter, and
 * turns each choice into a full request through onFetch. The current search lives in the props;
 * the panel itself holds just the text being typed. Sorting, filtering and paging therefore go by
 * the keyword last searched for, not by what stands unsent in the box. The table gets its props
 * through useSteadyProps, since it is memoized.
 */
import { Button, Input } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, type Ref, useImperativeHandle, useState } from "react";
import { PlainSelect } from "../../../../common/components/controls/PlainSelect";
import type { Load } from "../../../../common/reducers/loads";
import type { PatientListState } from "../../../../common/reducers/patientList";
import type { UserState } from "../../../../common/reducers/user";
import { useSteadyProps } from "../../../../common/utils/screen/useSteadyProps";
import type { Dispatch } from "../../../../common/utils/store/buildActions";
import { CaseFilter } from "../../cases/CaseFilter";
import { startCase } from "../../cases/startCase";
import classes from "./DoctorPatientPanel.module.css";
import { type PatientRow, PatientTable } from "./PatientTable";

type PatientSearch = { keyword: string | null; training: boolean; offset: number; sort: string; order: boolean };

type DoctorPatientPanelProps = Pick<
  PatientListState,
  "patients" | "keyword" | "training" | "offset" | "max" | "count" | "sort" | "order"
> & {
  load: Load;
  user: MapOf<UserState>;
  dispatch: Dispatch;
  onFetch: (search: PatientSearch) => void;
  onRefresh: () => void;
  onToggledRow: (row: PatientRow) => void;
  onCreateCase: (nhsNumber: string) => void;
  onSendLetter?: (letter: { nhsNumber?: string }) => void;
  ref?: Ref<{ _clearSearchBox: () => void }>;
};

/**
 * Each value is a sort key and a direction joined by a space, the form that sortBy takes apart and
 * the select's value puts together.
 */
const SORTINGS = [
  { value: "fullName asc", label: "Name, A to Z" },
  { value: "fullName desc", label: "Name, Z to A" },
  { value: "dateOfBirth desc", label: "Youngest first" },
  { value: "dateOfBirth asc", label: "Oldest first" },
];

/** The practice's patients. */
export function DoctorPatientPanel({
  patients,
  load,
  keyword,
  offset,
  max,
  count,
  sort,
  order,
  user,
  dispatch,
  onFetch,
  onRefresh,
  onToggledRow,
  onCreateCase,
  onSendLetter,
  ref,
  ...filter
}: DoctorPatientPanelProps): ReactElement {
  // The keyword is read on the first draw alone; a later change of the prop leaves the typed text
  // as it is.
  const [typed, setTyped] = useState(keyword ?? "");
  // Lets the owner of the ref empty the box. No request is sent by this.
  useImperativeHandle(ref, () => ({ _clearSearchBox: () => setTyped("") }), []);

  // A value that is not set counts as true; only an explicit false leaves training patients out.
  const training = filter.training !== false;
  // Changes are spread last, so a new search starts at offset 0 while paging can still set its own
  // offset.
  const show = (changes: Partial<PatientSearch>): void =>
    onFetch({ keyword, training, sort, order, offset: 0, ...changes });
  const sortBy = (sorting: string): void => {
    // "dateOfBirth desc" gives the key "dateOfBirth" and order false, which is youngest first.
    const [key = "", direction] = sorting.split(" ");
    show({ sort: key, order: direction === "asc" });
  };

  // Letters need both a handler and the user's experimental features.
  const writesLetters = onSendLetter && user.get("canUseExperimentalFeatures");
  const table = useSteadyProps({
    patients,
    load,
    offset,
    max,
    count,
    onOpen: onToggledRow,
    onFetchAtOffset: (to: number) => show({ offset: to }),
    // startCase stands between the button and onCreateCase, and gets dispatch for the cases where
    // it does not go straight on.
    onCreateCase: (patient: PatientRow) => startCase(patient, dispatch, onCreateCase),
    onSendLetter: writesLetters
      ? (patient: PatientRow) => onSendLetter({ nhsNumber: patient.get("nhsNumber") })
      : undefined,
  });

  // Typing just updates the box. A submitted text is trimmed, so " Osei " is sent as "Osei" and
  // blanks alone as null, meaning no keyword.
  return (
    <>
      <div className={classes.bar}>
        <Input.Search
          className={classes.search}
          aria-label="Search patients"
          autoComplete="off"
          placeholder="Name or NHS number"
          allowClear
          value={typed}
          onChange={(event) => setTyped(event.target.value)}
          onSearch={(text) => show({ keyword: text.trim() || null })}
        />
        <Button
          type="text"
          className={classes.refresh}
          aria-label="Refresh"
          icon={<i className="fa fa-refresh" />}
          onClick={onRefresh}
        />
        <PlainSelect
          aria-label="Sort by"
          options={SORTINGS}
          value={`${sort} ${order ? "asc" : "desc"}`}
          onChange={sortBy}
        />
        <CaseFilter items="patients" training={training} onChange={(included) => show({ training: included })} />
      </div>
      <PatientTable {...table} />
    </>
  );
}
