import type { Id } from "../people/UserRecord";

/** A provider organisation: it holds specialist services. */
export type HospitalRecord = {
  id: Id;
  name: string;
  /** By which the national messages know it. */
  odsCode?: string;
  /** The commissioning group that it belongs to. */
  parentCcg?: Id | null;
  /** It works outside the system and receives its cases by e-mail. */
  external?: boolean;
  externalEmail?: string;
  externalDescription?: string;
  removed?: boolean;
  /** Another one after each change. */
  version?: number;
  /** Its services. */
  hospitalDepartment?: { id: Id; name: string }[];
};
