import { useEffect, useState } from "react";
import type { Id } from "../../../records/people/UserRecord";
import { takeIfFree, watchTabs } from "../../../utils/session/oneTab";
import { hasJoinedCall, joinCall, passOnCall } from "../../../utils/session/pressedCall";

type CallPlace = {
  /** "nowhere": it has begun, and nobody has pressed for it in this browser. */
  place: "unknown" | "nowhere" | "here" | "elsewhere";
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
      if (isShown) setPlace(isFree ? "here" : "elsewhere");
    }
    if (hasJoinedCall(id)) join();
    const stopWatching = watchTabs(name, (isElsewhere) => {
      if (!isElsewhere) return;
      passOnCall(id);
      setPlace("elsewhere");
    });
    return () => {
      isShown = false;
      stopWatching();
    };
  }, [id, name]);

  async function onGoOn(): Promise<void> {
    setPlace("unknown");
    setPlace((await joinCall(id)) ? "here" : "elsewhere");
  }
  return { place, onGoOn };
}
