import { useEffect, useState } from "react";

/** Narrower than this, there is no room for the referral and the report side by side. */
const ROOM_FOR_BOTH = 992;
const PAUSE = 200;

const isNarrow = (): boolean => window.innerWidth < ROOM_FOR_BOTH;

export function useIsNarrow(): boolean {
  const [narrow, setNarrow] = useState(isNarrow);
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const measure = (): void => {
      timer ??= setTimeout(() => {
        timer = undefined;
        setNarrow(isNarrow());
      }, PAUSE);
    };
    window.addEventListener("resize", measure);
    return () => {
      clearTimeout(timer);
      window.removeEventListener("resize", measure);
    };
  }, []);
  return narrow;
}
