import type { Id } from "../people/UserRecord";

/** A service that a case can go on to, with its pathways. */
export type ServiceTarget = {
  id: Id;
  name: string;
  /** The organisation that it belongs to. */
  hospitalName?: string;
  pathways?: { id: Id; name: string; triageHubs?: { id: Id; name: string; urgent?: boolean }[] }[];
  specialists?: { id: Id; name: string }[];
  /** It sees the cases of these first. */
  intermediateServices?: { id: Id; name?: string }[];
};

/** Where in a service its neighbours may send a case: to its shared inbox, to a named specialist, or to either. */
export type ReassignmentRule = { target: "Inbox" | "Specialist" | "All"; targetDepartment: ServiceTarget };
