import type { Id } from "../records/people/UserRecord";
import { isSameId } from "../reducers/caseRows";
import { http, type RequestOptions } from "../utils/server/http";
import { mustSucceed } from "../utils/server/mustSucceed";
import type { DeferredAction, HandlerContext } from "../utils/store/buildActions";
import type { Holding } from "../utils/store/holding";
import { html } from "../utils/texts/markup";
import { attempt, type FailureText, onConflict } from "./attempt";
import { changedMeanwhile, sinceVersion } from "./changedMeanwhile";
import { loader } from "./loader";
import { tellOutdated } from "./tellOutdated";

/** `offset` counts pages. */
export type ListPage = { offset: number };

type Context = HandlerContext<ListPage>;
type ChangeContext = Pick<Context, "dispatch" | "currentState">;
type Slice = Holding<{
  searchKeyword: string;
  searchMax: number;
  selectedItem: Holding<{ id: Id; version?: number }> | null;
}>;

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

  /** The answer is for the screen only while no other organisation has been selected. */
  async function showChanged(context: ChangeContext, id: Id, organisation: Organisation): Promise<void> {
    const selected = slice(context).get("selectedItem");
    if (!selected || isSameId(selected.get("id"), id)) await context.dispatch(take(organisation));
  }

  const whyNotSaved = (context: ChangeContext, id: Id): FailureText =>
    changedMeanwhile<Organisation>((stored) => showChanged(context, id, stored), NOT_SAVED);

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

    /** What is sent with `since` undoes nothing that others have saved meanwhile. Tells whether it was done. */
    async change(
      context: ChangeContext,
      id: Id,
      request: (since: RequestOptions) => Promise<Organisation>,
      failure: FailureText = whyNotSaved(context, id),
    ): Promise<boolean> {
      const selected = slice(context).get("selectedItem");
      const version = isSameId(selected?.get("id"), id) ? selected?.get("version") : undefined;
      const changed = await attempt(
        context,
        async () => {
          await showChanged(context, id, mustSucceed(await request(sinceVersion(version))));
          await context.dispatch(refresh());
          return true;
        },
        failure,
      );
      return changed ?? false;
    },
  };
}
