/*
 * Shows who stands behind an entry, with avatar, name, role and workplace. CaseAuthors builds on
 * ReferrerInfo, using it once for the doctor and once more for an assistant who acted for them.
 */
import type { ReactElement } from "react";
import type { CasePerson, CaseRecord } from "../../records/cases/CaseRecord";
import { fieldsOf, type Held } from "../../utils/store/fieldsOf";
import { mapOf } from "../../utils/store/persistent";
import { DoctorAvatar } from "../DoctorAvatar";
import classes from "./ConversationList.module.css";

type AuthorKey = "id" | "name" | "fullname" | "introduction" | "hasAvatar" | "version";

/** A clinician of the case, or the signed-in user. */
export type Author = Held<{ [Key in AuthorKey]?: CasePerson[Key] | null }>;

type ReferrerInfoProps = {
  user?: Author;
  /** Where they work. */
  place?: string;
  address?: string;
};

/** Who wrote something. */
export function ReferrerInfo({ user, place, address }: ReferrerInfoProps): ReactElement | null {
  if (!user) return null;
  // `picture` is what remains after the named fields, such as `hasAvatar` and `version`. The id is
  // taken out and put back so that the avatar gets a defined value even when it is missing.
  const { id, name, fullname, introduction, ...picture } = fieldsOf(user);
  // `fullname` stands in when `name` is missing or empty. A role "GP" and a place "Hill Surgery"
  // give "GP at Hill Surgery"; with only one of them, the filter leaves no stray "at".
  return (
    <div className={classes.author}>
      <DoctorAvatar user={mapOf({ ...picture, id: id ?? "" })} middle hideOverlay />
      <div>
        <b>{name || fullname}</b>
        <div>{[introduction, place].filter(Boolean).join(" at ")}</div>
        {address && <div>{address}</div>}
      </div>
    </div>
  );
}

/** Who made the case, and for whom. */
export function CaseAuthors({ call: { doctor, doctorAssistant } }: { call: CaseRecord }): ReactElement {
  // The assistant comes first, as the one who sent the case; without one, the doctor stands alone
  // and the "on behalf of" line is left out.
  return (
    <>
      {doctorAssistant && (
        <>
          <ReferrerInfo
            user={doctorAssistant}
            place={doctorAssistant.practice?.name}
            address={doctorAssistant.practice?.address}
          />
          <div className={classes.behalf}>Sent on behalf of:</div>
        </>
      )}
      <ReferrerInfo user={doctor} place={doctor?.practice?.name} address={doctor?.practice?.address} />
    </>
  );
}
