import type { Id } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { path } from "../../utils/server/path";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import type { FailureText } from "../attempt";
import { changesTo } from "../changesTo";

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

type Organisation<Answer> = {
  /** That the page works for. */
  ownAddress: (context: Context) => string;
  /** Where the server keeps those who have the roles. */
  people: "specialists" | "doctors";
  /** What a new role has beside its name. */
  newRole?: Record<string, unknown>;
  /** Why a new role was refused. */
  refusal?: FailureText;
  fetch: () => DeferredAction<unknown>;
  /** Takes the organisation's record, with which the server answers. */
  fetched: (answer: Answer) => DeferredAction<unknown>;
};

/** `roles` are all that the person has from now on. */
type PersonsRoles = { doctorId: Id; roles: Id[] };

/** What people can be called as. */
export function rolesOf<Answer>({ ownAddress, people, newRole, refusal, fetch, fetched }: Organisation<Answer>) {
  const { attemptChange } = changesTo(fetch);

  async function save(context: Context, request: () => Promise<Answer>, failure?: FailureText): Promise<boolean> {
    const isSaved = await attemptChange(
      context,
      async () => {
        await context.dispatch(fetched(mustSucceed(await request())));
        return true;
      },
      failure,
    );
    return isSaved ?? false;
  }

  return {
    /** Tells whether the role is there now. */
    async add(context: HandlerContext<string>, typed: string): Promise<boolean> {
      const name = typed.trim();
      if (!name) return false;
      context.dispatchMe(name);
      return save(context, () => http.post(`${ownAddress(context)}/roles`, { name, ...newRole }), refusal);
    },
    async remove(context: HandlerContext<Id>, id: Id): Promise<void> {
      context.dispatchMe(id);
      await save(context, () => http.delete(ownAddress(context) + path`/roles/${id}`));
    },
    async assign(context: HandlerContext<PersonsRoles>, change: PersonsRoles): Promise<void> {
      const { doctorId, roles } = change;
      context.dispatchMe(change);
      await save(context, () => http.post(ownAddress(context) + path`/${people}/${doctorId}/roles`, { roles }));
    },
  };
}
