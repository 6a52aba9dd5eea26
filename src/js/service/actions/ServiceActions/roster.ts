import type { CapacityEvent, RosterEntry } from "../../../common/records/RosterEntry";
import type { Id } from "../../../common/records/UserRecord";
import { SimpleAction } from "../../../common/utils/buildActions";

/** What the roster shows. Days are written "DD/MM/YYYY"; null stands for none, or for today. */
export type RosterParams = {
  selectedDate: string | null;
  start: string | null;
  end: string | null;
  roles: Id[];
};

/** Who answers for the service, and when. */
export const rosterHandlers = {
  UpdateRosterParams: SimpleAction<Partial<RosterParams>>(),
  FetchRoster: SimpleAction(),
  FetchedRoster: SimpleAction<RosterEntry[]>(),
  FetchCapacityEvents: SimpleAction<string>(),
  FetchedCapacityEvents: SimpleAction<CapacityEvent[]>(),
};
