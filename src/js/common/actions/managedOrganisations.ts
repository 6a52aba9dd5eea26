import type { Map as Persisted } from "immutable";
import type { Id } from "../records/people/UserRecord";
import { isSameId } from "../reducers/caseRows";
import type { RequestFields } from "../utils/server/formEncode";
import { failureOf, http } from "../utils/server/http";
import { mustSucceed } from "../utils/server/mustSucceed";
import { path } from "../utils/server/path";
import type { DeferredAction, HandlerContext } from "../utils/store/buildActions";
import type { Holding } from "../utils/store/holding";
import { type Persistent, persist, plain } from "../utils/store/persistent";
import { centred } from "../utils/texts/markup";
import { attempt, type FailureText, faultOf } from "./attempt";
import type { Labels } from "./describeClash";
import { loader } from "./loader";
import { saveOverLatest } from "./saveOverLatest";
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

/** What an editor saves, and the same as it was when its edits began. */
export type EditedBody<Body> = Body & { stored?: Body };

type Management<List, Organisation, Body> = {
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
  /** What an editor saves of the organisation. */
  bodyOf: (organisation: Persistent<Organisation>) => Body;
  /** Texts of the body that hold several fields: read, and written again. */
  read?: (body: Body) => object;
  write?: (fields: RequestFields) => RequestFields;
  labels: Labels;
  /** The groups to which it can belong. */
  ccgs: (context: Pick<Context, "currentState">) => Iterable<Holding<{ id: Id; name: string }>>;
};

const NOT_SAVED: FailureText = (error) => (failureOf(error).status === 409 ? centred("Save error.") : faultOf(error));

/** The system's organisations of one kind, as administrators find and change them. */
export function managedOrganisations<List extends object, Organisation extends object, Body extends { id: Id }>(
  management: Management<List, Organisation, Body>,
) {
  const { name, address, query: always, slice, show, take, refresh, bodyOf, labels, ccgs } = management;
  const { read = (body) => body, write = (fields) => fields } = management;
  const load = loader(name);

  /** The answer is for the screen only while no other organisation has been selected. */
  async function showChanged(context: ChangeContext, id: Id, organisation: Organisation): Promise<void> {
    const selected = slice(context).get("selectedItem");
    if (!selected || isSameId(selected.get("id"), id)) await context.dispatch(take(organisation));
  }

  async function changeAndShow(context: ChangeContext, id: Id, request: () => Promise<Organisation>): Promise<true> {
    await showChanged(context, id, mustSucceed(await request()));
    await context.dispatch(refresh());
    return true;
  }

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

    /** Tells whether it was done. */
    async change(
      context: ChangeContext,
      id: Id,
      request: () => Promise<Organisation>,
      failure: FailureText = NOT_SAVED,
    ): Promise<boolean> {
      const changed = await attempt(context, () => changeAndShow(context, id, request), failure);
      return changed !== undefined;
    },

    /** Undoes nothing that others have saved meanwhile. Tells whether it was done. */
    async save(context: ChangeContext, { stored, ...edited }: EditedBody<Body>): Promise<boolean> {
      const { id } = edited;
      const selected = slice(context).get("selectedItem");
      const latest = isSameId(selected?.get("id"), id) ? plain<Organisation>(selected as never) : ({ id } as never);
      const fieldsOf = (body: object) => persist(read(body as Body)) as Persisted<string, unknown>;
      const editedOf = (organisation: Organisation) =>
        fieldsOf(bodyOf(persist(organisation))).filter((_, field) => field in edited);
      const saved = await saveOverLatest(context, {
        latest,
        editedOf,
        stored: stored ? fieldsOf(stored) : editedOf(latest),
        edited: fieldsOf(edited),
        send: (fields, since) =>
          changeAndShow(context, id, () =>
            http.post(`${address}${path`/${id}/update`}`, write(fields.toObject()), since),
          ),
        failure: NOT_SAVED,
        labels: {
          ...labels,
          ...Object.fromEntries([...ccgs(context)].map((ccg) => [`parentCcg ${ccg.get("id")}`, ccg.get("name")])),
        },
      });
      return saved !== undefined;
    },
  };
}
