import { SimpleAction } from "../../../common/utils/buildActions";

/** Who answers for the service, and when. */
export const rosterHandlers = {
  /** Days as "DD/MM/YYYY". */
  UpdateRosterParams: SimpleAction<{ selectedDate: string }>(),
  FetchRoster: SimpleAction(),
  ConfigureRoster: SimpleAction(),
};
