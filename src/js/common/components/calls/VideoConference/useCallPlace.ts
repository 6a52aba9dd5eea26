import { useEffect, useState } from "react";
import type { Id } from "../../../records/people/UserRecord";
import { takeIfFree, watchTabs } from "../../../utils/session/oneTab";
import { watchMeetings } from "../../../utils/session/otherTabs";
import { hasJoinedCall, joinCall, passOnCall } from "../../../utils/session/pressedCall";

type CallPlace = {
  /**
   * "nowhere": it has begun, and nobody has pressed for it in this browser. "left": its person talks with somebody else
   * in another tab.
   */
  place: "unknown" | "nowhere" | "left" | "here" | "elsewhere";
  onGoOn: () => Promise<void>;
};

/** A call is in one tab: where it was accepted or begun, or was taken to. */
export function useCallPlace(id: Id): CallPlace {
  const name = `call ${id}` as const;
  const [place, setPlace] = useState<CallPlace["place"]>(() => (hasJoinedCall(id) ? "unknown" : "nowhere"));

  useEffect(() => {
    let isShown = true;
    async function join(): Promise<void> {
      const isFree = await takeIfFree(name);
      if (isShown) setPlace(placeOf(id, isFree));
    }
    if (hasJoinedCall(id)) join();
    const stopWatching = watchTabs(name, (isElsewhere) => {
      if (!isElsewhere) return;
      passOnCall(id);
      setPlace("elsewhere");
    });
    const stopListening = watchMeetings(() =>
      setPlace((former) => (former === "here" || former === "unknown" ? "left" : former)),
    );
    return () => {
      isShown = false;
      stopWatching();
      stopListening();
    };
  }, [id, name]);

  async function onGoOn(): Promise<void> {
    setPlace("unknown");
    setPlace(placeOf(id, await joinCall(id)));
  }
  return { place, onGoOn };
}

/** By the time that this is known, somebody may have been met in another tab. */
function placeOf(id: Id, isFree: boolean): CallPlace["place"] {
  if (!isFree) return "elsewhere";
  return hasJoinedCall(id) ? "here" : "left";
}
