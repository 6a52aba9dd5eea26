import type { UserEntry } from "./UserEntry";

/** What somebody has changed in an organisation's settings; all of it as the server words it. */
export type ConfigurationChange = { name: string; dateCreated: string; changeDescription: string };

export type ConfigurationChangePage = {
  items: ConfigurationChange[];
  count: number;
  /** Whose changes the log holds, when they were asked for. */
  users?: UserEntry[];
};
