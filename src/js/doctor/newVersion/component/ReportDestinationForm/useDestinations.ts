/*
 * Gathers the possible report addresses and keeps the referrer's ticks beside them. Addresses and
 * offers are derived anew at each render, whereas the ticks and the other practice are state.
 */
import type { MapOf } from "immutable";
import { useState } from "react";
import type { ReportDelivery, SummaryDecision } from "../../../../common/records/cases/ReportDestination";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import type { UserState } from "../../../../common/reducers/user";
import type { Holding } from "../../../../common/utils/store/holding";
import type { Persistent } from "../../../../common/utils/store/persistent";
import { type Destinations, offeredPractices } from "./destinations";
import type { PracticeOption } from "./searchPractices";

type Known = {
  user: MapOf<UserState>;
  /** Where the referrer works. */
  practice?: Holding<ReportDelivery>;
  patient?: Persistent<PdsPatient> | null;
  isExternalHospital: boolean;
};

/** Where the report can go, and what the referrer has made of that. */
export function useDestinations({ user, practice, patient, isExternalHospital }: Known) {
  const [otherPractice, setOtherPractice] = useState<PracticeOption | null>(null);
  // A destination without an address stays in the object as an empty value. The patient's mailbox
  // counts only if a registered practice is known.
  const addresses: Destinations<string> = {
    ReferrerPractice: practice?.get("reportEmailAddress"),
    PatientPractice: patient?.get("registeredPractice") && patient.get("registeredPracticeMailbox"),
    SelectedPractice: otherPractice?.mailbox,
    ReferrerMailbox: user.get("email") ?? undefined,
  };
  const offered = offeredPractices(practice?.get("reportDeliverySetting"), addresses);
  // The offers set the ticks at the first render only. A practice chosen later changes `offered`,
  // but is ticked only through `tick`.
  const [ticked, setTicked] = useState<Destinations<boolean>>({
    ReferrerPractice: offered.ReferrerPractice?.isTicked,
    PatientPractice: offered.PatientPractice?.isTicked,
    SelectedPractice: offered.SelectedPractice?.isTicked,
    ReferrerMailbox: isExternalHospital,
  });

  // Building on the former state keeps both changes when two destinations are ticked in one go.
  const tick = (decision: SummaryDecision, isTicked: boolean): void =>
    setTicked((former) => ({ ...former, [decision]: isTicked }));

  return { offered, addresses, ticked, tick, otherPractice, setOtherPractice };
}
