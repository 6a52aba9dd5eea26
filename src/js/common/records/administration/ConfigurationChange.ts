import type { UserEntry } from "../people/UserEntry";
import type { Id } from "../people/UserRecord";

/** What somebody has changed in an organisation's settings; all of it as the server words it. */
export type ConfigurationChange = { name: string; dateCreated: string; changeDescription: string };

export type ConfigurationChangePage = {
  items: ConfigurationChange[];
  count: number;
  /** Whose changes the log can be narrowed to, when they were asked for. */
  users?: UserEntry[];
};

/** A page with its place among the others, by which its items are numbered. `count` is null until it is known. */
export type ConfigurationChangeLog = Pick<ConfigurationChangePage, "users"> & {
  items: (ConfigurationChange & { id: Id })[];
  count: number | null;
  offset: number;
  max: number;
};
