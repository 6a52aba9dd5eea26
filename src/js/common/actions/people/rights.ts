import type { Id } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import type { FailureText } from "../attempt";
import { changesTo } from "../changesTo";
import { ifLost, pastFailure } from "../pastFailure";
import { UserActions } from "../UserActions";

/** The new value goes out under the name that the server has for it. */
type RightChange<Place, Field extends string> = Place & { id: Id } & Record<Field, boolean>;

/** The user's own buttons follow their rights. */
export const refreshOwn = ({ currentState }: Pick<HandlerContext, "currentState">, id: Id) =>
  id === currentState().get("user").get("id") ? UserActions.Actions.FetchUser() : null;

type Organisation<Place, Person> = {
  addressOf: (place: Place) => string;
  fetch: () => DeferredAction<unknown>;
  /** The people of the organisation at this address as they are by now. */
  latestPeople: (address: string) => Promise<Person[]>;
  failure?: FailureText;
};

/**
 * What somebody may do in an organisation is given and taken at an address of its own. The last word is the right's name
 * in the person's record: `giving("admin", "access", "isServiceAdmin")`.
 */
export function rightsAt<Place extends object, Person extends { id: Id }>({
  addressOf,
  fetch,
  latestPeople,
  failure,
}: Organisation<Place, Person>) {
  const { change } = changesTo(fetch);
  return <Field extends string>(right: string, field: Field, flag: keyof Person) =>
    /** Tells whether it was changed. */
    async (context: HandlerContext<RightChange<Place, Field>>, given: RightChange<Place, Field>): Promise<boolean> => {
      const address = addressOf(given);
      const send = () => http.post<unknown>(address + path`/users/${given.id}/${right}`, { [field]: given[field] });
      const isChanged = async (): Promise<boolean> => {
        const person = (await latestPeople(address)).find(({ id }) => id === given.id);
        return Boolean(person?.[flag]) === given[field];
      };
      context.dispatchMe(given);
      return change(
        context,
        () => pastFailure(send, ifLost(isChanged)),
        [fetch(), refreshOwn(context, given.id)],
        failure,
      );
    };
}
