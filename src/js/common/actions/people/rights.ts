import type { Id } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import type { FailureText } from "../attempt";
import { changesTo } from "../changesTo";
import { UserActions } from "../UserActions";

/** The new value goes out under the name that the server has for it. */
type RightChange<Place, Field extends string> = Place & { id: Id } & Record<Field, boolean>;

/** The user's own buttons follow their rights. */
export const refreshOwn = ({ currentState }: Pick<HandlerContext, "currentState">, id: Id) =>
  id === currentState().get("user").get("id") ? UserActions.Actions.FetchUser() : null;

/** What somebody may do in an organisation is given and taken at an address of its own: `giving("admin", "access")`. */
export function rightsAt<Place extends object>(
  addressOf: (place: Place) => string,
  fetch: () => DeferredAction<unknown>,
  failure?: FailureText,
) {
  const { change } = changesTo(fetch);
  return <Field extends string>(right: string, field: Field) =>
    /** Tells whether it was changed. */
    async (context: HandlerContext<RightChange<Place, Field>>, given: RightChange<Place, Field>): Promise<boolean> => {
      context.dispatchMe(given);
      return change(
        context,
        () => http.post(addressOf(given) + path`/users/${given.id}/${right}`, { [field]: given[field] }),
        [fetch(), refreshOwn(context, given.id)],
        failure,
      );
    };
}
