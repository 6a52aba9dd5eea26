/*
 * Draws the list from which one clinician, or all of them at once, is picked. The choice itself
 * belongs to the parent and comes back through onChoose; only the keyword and the access filter
 * are kept here. Both filters narrow the clinicians' entries but never the entry for all, so there
 * is a way back to everybody even when no clinician fits.
 */
import type { List } from "immutable";
import { type ReactElement, type ReactNode, useState } from "react";
import { PlainSelect } from "../../../common/components/controls/PlainSelect";
import { DoctorAvatar } from "../../../common/components/DoctorAvatar";
import { SearchField } from "../../../common/components/lists/SearchField";
import type { Id } from "../../../common/records/people/UserRecord";
import { fitsSearch } from "../../../common/utils/texts/searchText";
import type { PracticeUser } from "../../utils/userStatus";
import classes from "./PracticeManagerService.module.css";

type ClinicianListProps = {
  clinicians: List<PracticeUser>;
  /** Null when all are meant. */
  chosen: Id | null;
  /** How many services one of them lacks, or any of all. */
  countWithheld: (clinician: Id | null) => number;
  /**
   * Called with null for the entry that stands for all clinicians.
   */
  onChoose: (clinician: Id | null) => void;
};

type Access = "all" | "default" | "modified";

const ACCESS: { value: Access; label: string }[] = [
  { value: "all", label: "Show all users" },
  { value: "default", label: "Show users with default access" },
  { value: "modified", label: "Show users with modified access" },
];

/** Whose services are shown. */
export function ClinicianList(props: ClinicianListProps): ReactElement {
  const { clinicians, chosen, countWithheld, onChoose } = props;
  const [access, setAccess] = useState<Access>("all");
  const [keyword, setKeyword] = useState("");

  // The keyword is matched against the name and the job title, which is held in introduction.
  const isFound = (clinician: PracticeUser): boolean =>
    fitsSearch(keyword, clinician.get("fullname"), clinician.get("introduction"));
  // One withheld service is enough to count as modified. With the filter on "default", a clinician
  // who lacks 0 services stays and one who lacks 1 goes.
  const hasAccess = (clinician: PracticeUser): boolean => {
    const own: Access = countWithheld(clinician.get("id")) > 0 ? "modified" : "default";
    return access === "all" || access === own;
  };
  // Serves both kinds of entry: null is compared with chosen just like an id, so exactly the entry
  // for all is pressed while chosen is null.
  const entryOf = (clinician: Id | null) => ({
    isChosen: clinician === chosen,
    withheld: countWithheld(clinician),
    onChoose: () => onChoose(clinician),
  });
  return (
    <>
      <div className={classes.filters}>
        <PlainSelect aria-label="Access" options={ACCESS} value={access} onChange={setAccess} />
        <SearchField
          placeholder="Search by username, job title"
          aria-label="Search by username, job title"
          onSearch={setKeyword}
        />
      </div>
      <ul className={classes.entries}>
        <Entry {...entryOf(null)}>All clinicians in Vornalix Practice({clinicians.size})</Entry>
        {clinicians
          .filter((clinician) => isFound(clinician) && hasAccess(clinician))
          .map((clinician) => (
            <Entry key={clinician.get("id")} {...entryOf(clinician.get("id"))} tellsCount>
              <DoctorAvatar user={clinician} caption={clinician.get("fullname")} showJobTitle hideOverlay />
            </Entry>
          ))}
      </ul>
    </>
  );
}

type EntryProps = {
  isChosen: boolean;
  /** Services. */
  withheld: number;
  /**
   * Left out for the entry of all clinicians. Its number is a union over people: if one lacks
   * service 1 and another service 2, it is 2, though nobody lacks both.
   */
  tellsCount?: boolean;
  onChoose: () => void;
  children: ReactNode;
};

/**
 * With nothing withheld the default text appears. Otherwise the count appears if tellsCount is
 * set, and without it there is no second line.
 */
function Entry({ isChosen, withheld, tellsCount, onChoose, children }: EntryProps): ReactElement {
  return (
    <li>
      <button type="button" className={classes.entry} aria-pressed={isChosen} onClick={onChoose}>
        <i className={isChosen ? "fa fa-check" : undefined} aria-hidden="true" />
        <span>
          {children}
          {withheld === 0 && <small>All default services</small>}
          {withheld > 0 && tellsCount && (
            <small className={classes.modified}>All services except {withheld} service</small>
          )}
        </span>
      </button>
    </li>
  );
}
