/** How many of the user's cases are in each state. */
export type CaseCounts = {
  live?: number;
  callback?: number;
  outstanding?: number;
  unread?: number;
  drafts?: number;
  bookings?: number;
  completed?: number;
  total?: number;
};

/** The server's answer for the counters beside the lists; a kind that it leaves out has not changed. */
export type CaseCounters = { calls?: CaseCounts; messages?: CaseCounts; cpds?: CaseCounts };
