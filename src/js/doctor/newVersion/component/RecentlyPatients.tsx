/*
 * Lists the patients seen last, with a link for more. It keeps no state: the entries, their total
 * and the present limit come from the store, and asking for more dispatches a higher limit, whose
 * result arrives through the prop.
 */
import type { ReactElement } from "react";
import { TextLink } from "../../../common/components/controls/TextLink";
import { EmptyListNotice } from "../../../common/components/lists/EmptyListNotice";
import { trackEvent } from "../../../common/mixpanel";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { type Persistent, plain } from "../../../common/utils/store/persistent";
import { LiveCallActions } from "../../actions/LiveCallActions";
import type { RecentPatients } from "../../reducers/livecall/LiveCallState";
import { PatientEntry } from "./PatientEntry";
import classes from "./RecentlyPatients.module.css";

type RecentlyPatientsProps = {
  recentlyPatients: Persistent<RecentPatients>;
  dispatch: Dispatch;
  onSelectPatient: (nhsNumber: string) => void;
};

/** How many more are asked for at a time. */
const STEP = 3;

/** The patients whom the practice has seen last. */
export function RecentlyPatients({ recentlyPatients, dispatch, onSelectPatient }: RecentlyPatientsProps): ReactElement {
  const { patients, count, max } = plain<RecentPatients>(recentlyPatients);
  // The default turns a missing number into an empty string, so onSelectPatient always gets one
  // argument of its type.
  const select = (nhsNumber = ""): void => {
    trackEvent("Select Patient By Recently viewed");
    onSelectPatient(nhsNumber);
  };
  const loadMore = (): void => {
    // The new limit is sent, not the number to add: from a max of 5 it asks for 8.
    dispatch(LiveCallActions.Actions.FetchRecentlyPatients({ max: max + STEP }));
  };
  // An "Uncoded" patient shows "-" yet is still selected by the number in the record. The link
  // stays while fewer are listed than counted: at 3 of 7, not at 7 of 7.
  return (
    <div className={classes.recent}>
      <ul className={classes.patients}>
        {patients.map(({ fullName, dateOfBirth, nhsNumber, patient }) => (
          <PatientEntry
            key={patient?.nhsNumber}
            name={fullName}
            dateOfBirth={dateOfBirth}
            nhsNumber={patient?.type === "Uncoded" ? "-" : nhsNumber}
            onSelect={() => select(patient?.nhsNumber)}
          />
        ))}
      </ul>
      {count === 0 && <EmptyListNotice glyph="info-circle">No recently viewed patients</EmptyListNotice>}
      <div className={classes.more}>
        {patients.length < count && <TextLink onClick={loadMore}>Load more patients</TextLink>}
      </div>
    </div>
  );
}
