import type { UserEntry } from "../../records/people/UserEntry";
import { http } from "../../utils/server/http";
import type { DeferredAction, HandlerContext } from "../../utils/store/buildActions";
import { quietly } from "../attempt";
import { behind } from "../whileBusy";

export type FoundPeople = { items: UserEntry[] };
export type PeopleSearch = { keyword: string; callback?: (found: { options: UserEntry[] }) => void };

/** Among those who have an account, in whatever organisation. */
export function findPeople(context: Pick<HandlerContext, "dispatch">, address: string, keyword: string) {
  return quietly(behind(context), () => http.get<FoundPeople>(address, { keyword }));
}

/** For a dialog, which is called back with whom it may offer. */
export function searching(address: string, found: (answer: FoundPeople) => DeferredAction<unknown>) {
  return async (context: HandlerContext<string>, { keyword, callback }: PeopleSearch): Promise<void> => {
    context.dispatchMe(keyword);
    const answer = await findPeople(context, address, keyword);
    // A failed search is over, too.
    await context.dispatch(found(answer ?? { items: [] }));
    if (answer) callback?.({ options: answer.items });
  };
}
