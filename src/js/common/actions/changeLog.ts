import type { ConfigurationChangeLog, ConfigurationChangePage } from "../records/administration/ConfigurationChange";
import type { TrailFilter } from "../records/cases/AuditRecord";
import type { Id } from "../records/people/UserRecord";
import { http } from "../utils/server/http";
import type { DeferredAction, HandlerContext } from "../utils/store/buildActions";
import type { Holding } from "../utils/store/holding";
import { idsWithout, wholeFilter } from "../utils/times/trailFilter";
import { loader } from "./loader";

type Context = Pick<HandlerContext, "currentState">;

type Log = {
  /** Of the log that is shown. */
  address: (context: Context) => string;
  /** Where the address has several: which of them. */
  type?: string;
  /** Whose changes it can be narrowed to, as far as they are known. */
  users: (context: Context) => Iterable<Holding<{ id: Id }>>;
  fetched: (log: ConfigurationChangeLog) => DeferredAction<unknown>;
};

/** How a log is asked for nobody's changes. */
const NOBODY = [-1];

/** What was changed in some settings. While nobody is left out, the people on offer are asked for, too. */
export function changeLogOf({ address, type, users: offered, fetched }: Log) {
  const load = loader("changeLog");

  return async (context: HandlerContext, filter: TrailFilter): Promise<void> => {
    const { from, to, leftOut = [], ...search } = wholeFilter(filter);
    const chosen = idsWithout(offered(context), leftOut);
    const people = leftOut.length ? { userIds: chosen.length ? chosen : NOBODY } : { userIds: [], isFetchUsers: true };
    context.dispatchMe();
    await load(
      context,
      { address: address(context), ...(type && { type }), ...search, startDate: from, endDate: to, ...people },
      {
        request: ({ address, ...query }) =>
          http.postJson<ConfigurationChangePage>(address, query, { repeatable: true }),
        show({ items = [], count = null, users }, { offset, max }) {
          const numbered = items.map((item, index) => ({ ...item, id: offset + index }));
          return context.dispatch(fetched({ items: numbered, count, offset, max, ...(users && { users }) }));
        },
      },
    );
  };
}
