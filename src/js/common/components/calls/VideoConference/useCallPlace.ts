import { useEffect, useState } from "react";
import type { Id } from "../../../records/people/UserRecord";
import { takeIfFree, takeToThisTab, watchTabs } from "../../../utils/session/oneTab";

/** So long a tab that nobody looks at leaves a call that the other side has begun to one in front. */
const HEAD_START = 2000;

type CallPlace = { place: "unknown" | "here" | "elsewhere"; onGoOn: () => Promise<void> };

/** A call is in one tab: where it was accepted or begun, or was taken to. */
export function useCallPlace(id: Id): CallPlace {
  const name = `call ${id}` as const;
  const [place, setPlace] = useState<CallPlace["place"]>("unknown");

  useEffect(() => {
    let isShown = true;
    async function join(): Promise<void> {
      if (document.hidden) await new Promise((resolve) => setTimeout(resolve, HEAD_START));
      if (!isShown) return;
      const isFree = await takeIfFree(name);
      if (isShown) setPlace(isFree ? "here" : "elsewhere");
    }
    join();
    const stopWatching = watchTabs(name, (isElsewhere) => isElsewhere && setPlace("elsewhere"));
    return () => {
      isShown = false;
      stopWatching();
    };
  }, [name]);

  async function onGoOn(): Promise<void> {
    setPlace("unknown");
    setPlace((await takeToThisTab(name)) ? "here" : "elsewhere");
  }
  return { place, onGoOn };
}
