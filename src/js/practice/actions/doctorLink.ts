import type { Id } from "../../common/records/people/UserRecord";
import { http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";
import { addressIn, type InPractice } from "../utils/managedPractice";

export type PracticeDoctor = InPractice & { doctorId: Id };

/** What somebody who already has an account becomes at the practice. */
export type Association = {
  doctorRole?: boolean;
  administrative?: boolean;
  manageDraftCases?: boolean;
  canCreateCase?: boolean;
  /** They do not work for the practice yet. */
  ifAddUser?: boolean;
};

type AssociationAnswer = { success?: boolean; errors?: string };

export const linkDoctor = ({ practiceId, doctorId }: PracticeDoctor, as: Association = { doctorRole: true }) =>
  http.postJson<AssociationAnswer>("/api/admin/doctors/associate", {
    "practice-id": practiceId,
    selected: doctorId,
    ...as,
  });

export const unlinkDoctor = (doctor: PracticeDoctor) =>
  http.delete(addressIn(doctor) + path`/doctors/${doctor.doctorId}`);
