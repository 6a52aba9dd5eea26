/*
 * Lets an assistant pick a clinician of one practice by typing part of a name or e-mail address.
 * An effect asks for the practice's clinicians with an empty keyword, and its callback sorts them
 * into state. From then on `fitsSearch` narrows that list in the browser, with no request for each
 * key pressed. The choice itself is kept by the owner.
 */
import { type ReactElement, useEffect, useId, useState } from "react";
import { PersonSelect } from "../../../common/components/people/PersonSelect";
import type { UserEntry } from "../../../common/records/people/UserEntry";
import type { Id } from "../../../common/records/people/UserRecord";
import { isPhoneDevices } from "../../../common/utils/screen/device";
import { FOCUS_FIRST, focusOnOpening } from "../../../common/utils/screen/focusFirst";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { fitsSearch } from "../../../common/utils/texts/searchText";
import { LiveCallActions } from "../../actions/LiveCallActions";

type ClinicianSelectProps = {
  practiceId: Id | null | undefined;
  selected: UserEntry | null;
  dispatch: Dispatch;
  onSelect: (clinician: UserEntry | null) => void;
};

/** For which clinician of the practice an assistant writes the case. */
export function ClinicianSelect({ practiceId, selected, dispatch, onSelect }: ClinicianSelectProps): ReactElement {
  const labelId = useId();
  const [clinicians, setClinicians] = useState<UserEntry[]>([]);

  useEffect(() => {
    // Without a practice nothing is asked, and the list stays as it is.
    if (!practiceId) return;
    const { SearchForDoctors } = LiveCallActions.Actions;
    // `sort` reorders in place, so it works on a copy and leaves the array of the answer as it
    // came.
    const show = ({ options }: { options: UserEntry[] }): void => setClinicians([...options].sort(byFullName));
    dispatch(SearchForDoctors({ keyword: "", practiceId, callback: show }));
  }, [dispatch, practiceId]);

  // On a slow connection its dialog has opened before.
  useEffect(focusOnOpening, []);

  // On a phone the mark for the first focus is left off: spreading `false` adds no attribute.
  return (
    <div {...(!isPhoneDevices() && FOCUS_FIRST)}>
      <p id={labelId}>Please select the clinician you're creating this case for</p>
      <PersonSelect
        aria-labelledby={labelId}
        placeholder="Enter name / e-mail address of clinician"
        notFoundContent="No clinician found matching the keyword"
        people={clinicians}
        selected={selected}
        search={{
          filterOption: (keyword, option) => fitsSearch(keyword, option?.person.email, option?.person.fullname),
        }}
        onSelect={onSelect}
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
 * "Zoe" against "adam" gives 0 - 1 = -1, so Zoe comes first. An undefined name counts as "" and
 * goes before the others.
 */
const inOrder = (one = "", other = ""): number => Number(one > other) - Number(one < other);
