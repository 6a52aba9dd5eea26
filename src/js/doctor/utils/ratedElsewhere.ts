import type { Id } from "../../common/records/people/UserRecord";
import { isSameId } from "../../common/reducers/caseRows";

/* A call ends in every tab of its referrer, who says in one of them how it was. */

let tabs: BroadcastChannel | undefined;

function channel(): BroadcastChannel {
  tabs ??= new BroadcastChannel("vornalix_ratings");
  return tabs;
}

export function tellRated(id: Id): void {
  channel().postMessage(id);
}

/** Hears when the case is rated in another tab. What comes back ends it. */
export function watchRating(id: Id, onRated: () => void): () => void {
  const hear = ({ data }: MessageEvent<Id>): void => {
    if (isSameId(data, id)) onRated();
  };
  channel().addEventListener("message", hear);
  return () => channel().removeEventListener("message", hear);
}
