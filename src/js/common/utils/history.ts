import type { MapOf } from "immutable";
import type { Dispatch } from "./buildActions";
import type { Fields } from "./persistent";

type HistoryLocation = { path: string; query: Record<string, string> };

/** "PUSH" for what the application records itself, "POP" for every other way to arrive at an address. */
type ChangeKind = "POP" | "PUSH";

type Listener = (location: HistoryLocation, kind: ChangeKind) => void;

const listeners = new Set<Listener>();

function currentHash(): string {
  return window.location.hash.slice(1);
}

function parse(address: string): HistoryLocation {
  const [path = "", query = ""] = address.split(/\?(.*)/s);
  return { path, query: Object.fromEntries(new URLSearchParams(query)) };
}

function report(kind: ChangeKind): void {
  const location = parse(currentHash());
  for (const listener of listeners) listener(location, kind);
}

/** The address after "#". A browser reports only the changes that the page did not push itself. */
export const history = {
  push(path: string, query?: Record<string, string>, state?: unknown): void {
    const search = new URLSearchParams(query).toString();
    const address = search ? `${path}?${search}` : path;
    // A second entry for the same address would make "back" look broken.
    if (address === currentHash()) window.history.replaceState(state ?? null, "");
    else window.history.pushState(state ?? null, "", `#${address}`);
    report("PUSH");
  },

  /** Reports the current entry to the new listener at once. */
  listen(listener: Listener): void {
    if (listeners.size === 0) window.addEventListener("hashchange", () => report("POP"));
    if (currentHash() === "") window.history.replaceState(null, "", "#/");
    listeners.add(listener);
    listener(parse(currentHash()), "POP");
  },
};

/**
 * As a link does, so that the address's route runs. It runs also when the address stands there already: the page may
 * show something else by now that has no address of its own.
 */
export function followLink(path: string): void {
  if (path === currentHash()) report("POP");
  else window.location.hash = path;
}

export async function navigateTo(path: string, query?: Record<string, string>, state?: unknown): Promise<true> {
  history.push(path, query, state);
  return true;
}

/** `match` holds the whole path and the captured groups, each decoded: they are text, not parts of an address. */
export type RouteHandler<State extends Fields = Fields> = (
  dispatch: Dispatch,
  state: MapOf<State>,
  match: string[],
) => void;

export type RouteTable<State extends Fields = Fields> = Record<string, RouteHandler<State>>;

type RoutedStore<State extends Fields> = { dispatch: Dispatch; getState(): MapOf<State> };

/** Runs the first matching route of each address that the user arrives at, the first one when it is built. */
export class HistoryRouter<State extends Fields> {
  private readonly routes: [RegExp, RouteHandler<State>][];

  constructor(
    routes: RouteTable<State>,
    private readonly store: RoutedStore<State>,
  ) {
    this.routes = Object.entries(routes).map(([pattern, handler]) => [new RegExp(pattern), handler]);
    history.listen((location, kind) => {
      if (kind === "POP") this.run(location.path);
    });
  }

  private run(path: string): void {
    for (const [pattern, handler] of this.routes) {
      const match = pattern.exec(path);
      if (match) {
        handler(this.store.dispatch, this.store.getState(), match.map(decode));
        return;
      }
    }
  }
}

function decode(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}
