import type { Id } from "../records/UserRecord";
import { isSameId } from "../reducers/caseRows";
import type { DeferredAction, HandlerContext } from "../utils/buildActions";
import type { Holding } from "../utils/holding";
import { http } from "../utils/http";
import { html } from "../utils/markup";
import { mustSucceed } from "../utils/mustSucceed";
import { attempt, type FailureText, onConflict } from "./attempt";
import { loader } from "./loader";
import { tellOutdated } from "./tellOutdated";

/** `offset` counts pages. */
export type ListPage = { offset: number };

type Context = HandlerContext<ListPage>;
type Slice = Holding<{ searchKeyword: string; searchMax: number; selectedItem: Holding<{ id: Id }> | null }>;

type Management<List, Organisation> = {
  /** The name of their list, for its screen. */
  name: string;
  address: string;
  /** What every request for the list asks for besides. */
  query?: object;
  slice: (context: Pick<Context, "currentState">) => Slice;
  show: (list: Partial<List>) => DeferredAction<unknown>;
  take: (organisation: Organisation) => DeferredAction<unknown>;
  /** Fetches the list from its first page. */
  refresh: () => DeferredAction<unknown>;
};

const NOT_SAVED = onConflict(html`<div class="text-center">Save error.</div>`);

/** The system's organisations of one kind, as administrators find and change them. */
export function managedOrganisations<List extends object, Organisation>(management: Management<List, Organisation>) {
  const { name, address, query: always, slice, show, take, refresh } = management;
  const load = loader(name);
  return {
    async search(context: Context, { offset = 0 }: Partial<ListPage> = {}): Promise<void> {
      const [keyword, max] = [slice(context).get("searchKeyword"), slice(context).get("searchMax")];
      await load(
        context,
        { keyword, offset: offset * max, max, ...always },
        {
          // Not always the page that was chosen: it may have gone meanwhile.
          request: (query) => {
            context.dispatchMe({ offset: query.offset / max });
            return http.get<List>(address, query);
          },
          show: (list) => context.dispatch(show(list)),
          onOutdated: tellOutdated(context),
        },
      );
    },

    /** Tells whether it was done. The answer is for the screen only while no other organisation has been selected. */
    async change(
      context: Pick<Context, "dispatch" | "currentState">,
      id: Id,
      request: () => Promise<Organisation>,
      failure: FailureText = NOT_SAVED,
    ): Promise<boolean> {
      const changed = await attempt(
        context,
        async () => {
          const organisation = mustSucceed(await request());
          const selected = slice(context).get("selectedItem");
          if (!selected || isSameId(selected.get("id"), id)) await context.dispatch(take(organisation));
          await context.dispatch(refresh());
          return true;
        },
        failure,
      );
      return changed ?? false;
    },
  };
}
