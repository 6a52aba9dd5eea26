/*
 * Turns the people of a case into profiles for `DoctorDetails`, one cell for each role. A cell
 * first settles the rows that have nobody to show, then copies the common fields into a plain
 * object and adds what its role needs: counts, photo and logo. Keys written after the copied
 * profile override it, so the order in those object literals matters.
 */
import type { ReactElement } from "react";
import type { CasePerson } from "../../records/cases/CaseRecord";
import { serviceLogo } from "../../utils/files/serviceLogo";
import { path } from "../../utils/server/path";
import { SERVER_ADDRESS } from "../../utils/server/settings";
import type { Persistent } from "../../utils/store/persistent";
import { ExternalCaseEmailComponent } from "../cases/ExternalCaseEmailComponent";
import { DoctorDetails } from "../DoctorDetails";
import type { CellProps } from "../lists/PagedTable/column";
import type { FavouriteCallbacks, Person } from "../PersonProfile";
import { Note, NoValue } from "./blocks";
import type { CaseRow, CaseRowProps } from "./rows";

/**
 * `satisfies` has the compiler refuse a name that `CasePerson` lacks. Counts, photo and logo are
 * left to the cells, as they differ by role.
 */
const PROFILE_FIELDS = [
  "id",
  "name",
  "introduction",
  "qualification",
  "professionalId",
  "professionalIdType",
  "profile",
  "email",
  "company",
  "address",
  "stars",
] as const satisfies (keyof CasePerson)[];

type Clinician = Persistent<CasePerson>;

/**
 * A field that the person lacks still becomes a key, with the value undefined.
 */
const profileOf = (clinician: Clinician): Person =>
  Object.fromEntries(PROFILE_FIELDS.map((field) => [field, clinician.get(field)]));

/**
 * Null without the flag, so no photo is requested for somebody who has none.
 */
const photoOf = (clinician: Clinician): string | null =>
  clinician.get("hasAvatar") ? SERVER_ADDRESS + path`/user/${clinician.get("id")}/photo` : null;

/**
 * The logo belongs to the case's department, not to the person shown beside it.
 */
const serviceLogoOf = (raw: CaseRow): string | null =>
  raw.get("hasLogo") ? serviceLogo(raw.get("departmentId")) : null;

/** Who asked. */
export function DoctorCell({ rowData: { raw } }: CaseRowProps): ReactElement {
  const doctor = raw.get("doctor");
  if (!doctor) return <NoValue />;
  // The version is part of the address, so a new photo gets a new one and a cached copy of the old
  // isn't shown. Id 7 without a version gives `/user/photo/7/0`.
  const photo = path`/user/photo/${doctor.get("id")}/${doctor.get("version") ?? 0}`;
  // `id: undefined` comes after the copied profile and so removes the id from it. The practice on
  // the case goes before the doctor's own company.
  return (
    <DoctorDetails
      person={{
        ...profileOf(doctor),
        id: undefined,
        company: raw.get("practice") || doctor.get("company"),
        consultationCallCount: doctor.get("consultationCallCount"),
        consultationTextCount: doctor.get("consultationTextCount"),
        cpdCount: doctor.get("cpdCount"),
        isSpecialist: false,
        avatar: doctor.get("hasAvatar") ? SERVER_ADDRESS + photo : null,
      }}
    />
  );
}

/** The practice secretary who checks a draft. */
export function SecretaryCell({ rowData: { raw } }: CaseRowProps): ReactElement {
  const secretary = raw.get("secretary");
  // Comes before the check for a secretary, so a historical case gets neither the note nor the
  // dash.
  if (raw.get("type") === "HISTORICAL") return <NoValue />;
  if (!secretary) {
    if (raw.get("requiresSecretarialReview")) return <Note>Sent to secretary but unassigned</Note>;
    return <Note className="no-value">-</Note>;
  }
  // Built in any case but used only with `hasLogo`. This is the secretary's own logo, where other
  // cells take the service's.
  const logo = path`/user/${secretary.get("id")}/logo`;
  return (
    <DoctorDetails
      person={{
        ...profileOf(secretary),
        favouriteCount: secretary.get("favouriteCount"),
        isSpecialist: true,
        avatar: photoOf(secretary),
        logo: secretary.get("hasLogo") ? SERVER_ADDRESS + logo : null,
      }}
    />
  );
}

/** Who answers. With `editMode` the profile offers to make the specialist a favourite. */
export function SpecialistCell({
  rowData: { raw },
  metadata: { editMode, ...favourites },
}: CellProps<CaseRow, FavouriteCallbacks & { editMode?: boolean }>): ReactElement {
  const specialist = raw.get("specialist");
  // The order decides: historical goes before external, and external before unassigned, so a case
  // sent by email is not called unassigned for want of a specialist.
  if (raw.get("type") === "HISTORICAL") return <NoValue />;
  if (raw.get("isExternalHospital")) {
    return <ExternalCaseEmailComponent call={raw} externalHospitalEmails={raw.get("externalHospitalEmails")} />;
  }
  // A specialist record without an id counts as nobody. Then a request that already holds a
  // question reads "redirected", one without reads "unassigned".
  if (!specialist?.get("id")) {
    return <Note>{raw.get("request")?.get("question")?.size ? "redirected" : "unassigned"}</Note>;
  }
  // Spreading a falsy `editMode` adds nothing, so the favourite callbacks reach the profile only
  // in edit mode.
  return (
    <DoctorDetails
      person={{
        ...profileOf(specialist),
        favouriteCount: specialist.get("favouriteCount"),
        isSpecialist: true,
        avatar: photoOf(specialist),
        logo: serviceLogoOf(raw),
      }}
      {...(editMode && favourites)}
    />
  );
}

/** The practice secretary or assistant who made the case for the clinician. */
export function DoctorAssistantCell({ rowData: { raw } }: CaseRowProps): ReactElement {
  const assistant = raw.get("doctorAssistant");
  if (!assistant || raw.get("type") === "HISTORICAL") return <NoValue />;
  return (
    <DoctorDetails
      person={{ ...profileOf(assistant), avatar: photoOf(assistant), logo: serviceLogoOf(raw) }}
      containerStyle={{ margin: "0 auto" }}
    />
  );
}
