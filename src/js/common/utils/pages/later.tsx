import { type ComponentType, type ReactElement, useEffect, useState } from "react";

const RETRY_DELAY = 5000;
/** By then the page shows what it starts with. */
const FIRST_SECONDS = 4000;

type Fetch = () => Promise<unknown>;

/** What is still to come. */
const ahead = new Set<Fetch>();

/** All of them together would hold up the very one that was pressed for. */
const AT_ONCE = 4;

let isFetching = false;

/** For a press, and whatever else leads on from what is shown: an arriving call, for instance. */
export function fetchScreensAhead(): void {
  if (isFetching) return;
  isFetching = true;
  const waiting = ahead.values();
  const fetchInTurn = async (): Promise<void> => {
    for (const fetch of waiting) await fetch().catch(() => {});
  };
  Promise.all(Array.from({ length: AT_ONCE }, fetchInTurn)).finally(() => {
    isFetching = false;
  });
}

// Only on a page: action sets are also tested without one.
if (typeof window !== "undefined") {
  for (const press of ["pointerdown", "keydown"]) window.addEventListener(press, fetchScreensAhead, { passive: true });
  setTimeout(fetchScreensAhead, FIRST_SECONDS);
}

const idleMoment = (): Promise<unknown> =>
  new Promise((resolve) => {
    // Some phones do not know when they are idle.
    if ("requestIdleCallback" in window) window.requestIdleCallback(resolve, { timeout: 1000 });
    else setTimeout(resolve, 50);
  });

/**
 * The same for a script that is no screen: what tells that something has been done has to be there by then. What comes
 * back gives it to all who ask, in their order, and tries again after a failure.
 */
export function fetchedAhead<Script>(fetchScript: () => Promise<Script>): () => Promise<Script> {
  let fetching: Promise<Script> | undefined;
  function fetch(): Promise<Script> {
    fetching ??= fetchScript().then(
      (script) => {
        ahead.delete(fetch);
        return script;
      },
      (error: unknown) => {
        fetching = undefined;
        throw error;
      },
    );
    return fetching;
  }
  ahead.add(fetch);
  return fetch;
}

type LaterOptions<Props> = {
  /** False for a heavy screen that few people open. */
  ahead?: boolean;
  /** True for what the page starts with at this address alone: it is on its way before anything asks for it. */
  atOnce?: boolean;
  /** True for what stands beside that with which people begin: it lets that come first. */
  second?: boolean;
  /** Stands in its place until it has come. */
  meanwhile?: ComponentType<Props>;
};

/**
 * A screen that the page does not start with. It is fetched a few seconds after the start, or as soon as anything on the
 * page is pressed, so that it is there when it has to be shown, even if the network no longer is. React's own `lazy`
 * would hold it back for 300 ms, and take the page down when the fetch fails.
 */
export function later<Props extends object>(
  fetchScreen: () => Promise<ComponentType<Props>>,
  { ahead: isFetchedAhead = true, atOnce, second, meanwhile: Meanwhile }: LaterOptions<Props> = {},
): ComponentType<Props> {
  let fetched: ComponentType<Props> | undefined;
  const fetch: Fetch = async () => {
    fetched ??= await fetchScreen();
    ahead.delete(fetch);
  };
  if (isFetchedAhead) ahead.add(fetch);
  if (atOnce) fetch().catch(() => {});

  // biome-ignore lint/correctness/noComponentHookFactories: called once for each screen, outside of components
  return function Later(props: Props): ReactElement | null {
    const [Screen, setScreen] = useState(() => fetched);
    useEffect(() => {
      let retry: ReturnType<typeof setTimeout>;
      const show = (): void => {
        fetch().then(
          () => setScreen(() => fetched),
          () => {
            retry = setTimeout(show, RETRY_DELAY);
          },
        );
      };
      if (second && !fetched) idleMoment().then(show);
      else show();
      return () => clearTimeout(retry);
    }, []);
    if (Screen) return <Screen {...props} />;
    return Meanwhile ? <Meanwhile {...props} /> : null;
  };
}
