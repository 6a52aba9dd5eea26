import type { MapOf } from "immutable";
import { coverOfPage, watchCover } from "../session/sharedSession";
import type { DeferredAction, Dispatch, PlainAction } from "../store/buildActions";
import type { Fields } from "../store/persistent";
import { addEntry, arriveAtEntry, askBeforeLeaving, onceFree, replaceEntry, resumeEntry } from "./historyEntries";

const HOME = "/";

type HistoryLocation = { path: string; query: Record<string, string> };

/** "PUSH" for what the application records itself, "POP" for every other way to arrive at an address. */
type ChangeKind = "POP" | "PUSH";

type Listener = (location: HistoryLocation, kind: ChangeKind) => void;

const listeners = new Set<Listener>();
let isWatching = false;

function currentHash(): string {
  return window.location.hash.slice(1);
}

function parse(address: string): HistoryLocation {
  const [path = "", query = ""] = address.split(/\?(.*)/s);
  return { path, query: Object.fromEntries(new URLSearchParams(query)) };
}

function addressOf(path: string, query?: Record<string, string>): string {
  const search = new URLSearchParams(query).toString();
  return search ? `${path}?${search}` : path;
}

/** Behind the lock nothing could be fetched for it: the last one waits until the page's own person is back. */
let behindLock: string | undefined;

function reportArrival(): void {
  if (coverOfPage()) {
    behindLock = currentHash();
    // It may name a patient, for whoever sits there or loads the page meanwhile.
    replaceEntry(`#${HOME}`);
  } else report("POP");
}

function followBehindLock(): void {
  if (behindLock === undefined || coverOfPage()) return;
  replaceEntry(`#${behindLock}`);
  behindLock = undefined;
  report("POP");
}

const STORED_AS = "closedAddresses";

/** Kept past a reload, as the tab's history is. */
const closed = new Set<string>(JSON.parse(globalThis.sessionStorage?.getItem(STORED_AS) ?? "[]"));

const keepClosed = (): void => globalThis.sessionStorage?.setItem(STORED_AS, JSON.stringify([...closed]));

/** For what is done with, or was refused: its entries lead home from now on, until a link opens it anew. */
export function closeAddress(path: string): void {
  closed.add(path);
  keepClosed();
  if (currentHash() === path) replaceEntry(`#${HOME}`);
}

function openAddress(path: string): void {
  if (closed.delete(path)) keepClosed();
}

function leaveClosed(isKnown: boolean): void {
  if (!isKnown) openAddress(currentHash());
  else if (closed.has(currentHash())) replaceEntry(`#${HOME}`);
}

function arrive(isKnown: boolean): void {
  leaveClosed(isKnown);
  reportArrival();
}

function report(kind: ChangeKind): void {
  const location = parse(currentHash());
  for (const listener of listeners) listener(location, kind);
}

/** The browser sees no change in a click on a link to the address that stands there already. */
function reportLinkToHere(event: MouseEvent): void {
  const { target, defaultPrevented, button, ctrlKey, metaKey, shiftKey } = event;
  const opensElsewhere = button !== 0 || ctrlKey || metaKey || shiftKey;
  const link = target instanceof Element ? target.closest("a") : null;
  if (link?.getAttribute("href") === `#${currentHash()}` && !defaultPrevented && !opensElsewhere)
    onceFree(reportArrival);
}

/** The address after "#". A browser reports only the changes that the page did not push itself. */
export const history = {
  push(path: string, query?: Record<string, string>, state?: object): void {
    const address = addressOf(path, query);
    // A second entry for the same address would make "back" look broken.
    const record = address === currentHash() ? replaceEntry : addEntry;
    openAddress(address);
    record(`#${address}`, state);
    report("PUSH");
  },

  /** In place of the current entry. */
  replace(path: string, query?: Record<string, string>, state?: object): void {
    const address = addressOf(path, query);
    openAddress(address);
    replaceEntry(`#${address}`, state);
    report("PUSH");
  },

  /** Reports the current entry to the new listener at once. What comes back ends it. */
  listen(listener: Listener): () => void {
    if (!isWatching) {
      isWatching = true;
      leaveClosed(resumeEntry());
      window.addEventListener("hashchange", () => arriveAtEntry(arrive));
      window.addEventListener("click", reportLinkToHere);
      watchCover(followBehindLock);
    }
    if (currentHash() === "") replaceEntry(`#${HOME}`);
    listeners.add(listener);
    listener(parse(currentHash()), "POP");
    return () => listeners.delete(listener);
  },
};

/**
 * As a link does, so that the address's route runs. It runs also when the address stands there already: the page may
 * show something else by now that has no address of its own.
 */
export function followLink(path: string): void {
  if (path === currentHash()) onceFree(reportArrival);
  else window.location.hash = path;
}

export async function navigateTo(path: string, query?: Record<string, string>, state?: object): Promise<true> {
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

/**
 * Runs the first matching route of each address that the user arrives at. The first one is the page's own: it is run
 * unless the user has gone on to something else before the page was ready. An address without a route changes nothing,
 * but a page that opens with one would stay empty: it begins at home.
 */
export class HistoryRouter<State extends Fields> {
  private readonly routes: [RegExp, RouteHandler<State>][];

  constructor(
    routes: RouteTable<State>,
    private readonly store: RoutedStore<State>,
    startsHere = true,
  ) {
    this.routes = Object.entries(routes).map(([pattern, handler]) => [new RegExp(pattern), handler]);
    let isOpening = true;
    askBeforeLeaving();
    history.listen((location, kind) => {
      const isHeeded = kind === "POP" && (startsHere || !isOpening);
      if (isHeeded && !this.run(location.path) && isOpening) {
        // It may name a patient, for the page of another role.
        replaceEntry(`#${HOME}`);
        this.run(HOME);
      }
      isOpening = false;
    });
  }

  /** Tells whether there is a route. */
  private run(path: string): boolean {
    for (const [pattern, handler] of this.routes) {
      const match = pattern.exec(path);
      if (match) {
        const dispatch = recordingWith(takePlaceOfEntry(), this.store.dispatch);
        handler(dispatch, this.store.getState(), match.map(decode));
        return true;
      }
    }
    return false;
  }
}

type RecordAddress = typeof history.push;

const recorders = new WeakMap<Dispatch, RecordAddress>();

/** How the actions that this function dispatches record where the user is. */
export function addressRecorder(dispatch: Dispatch): RecordAddress {
  return recorders.get(dispatch) ?? history.push;
}

/**
 * For a route's own actions: beside the entry that led to them, their address would bring the user back to the route
 * with each step back. Where the user has gone on meanwhile, that entry stays.
 */
function takePlaceOfEntry(): RecordAddress {
  let own = currentHash();
  return (...address) => {
    if (currentHash() === own) history.replace(...address);
    else history.push(...address);
    own = currentHash();
  };
}

/** Also for whatever the dispatched actions dispatch themselves. */
function recordingWith(recorder: RecordAddress, dispatch: Dispatch): Dispatch {
  const recording = ((action: PlainAction | DeferredAction<unknown>) =>
    typeof action === "function"
      ? dispatch((inner, getState) => action(recordingWith(recorder, inner), getState))
      : dispatch(action)) as Dispatch;
  recorders.set(recording, recorder);
  return recording;
}

function decode(segment: string): string {
  try {
    return decodeURIComponent(segment);
  } catch {
    return segment;
  }
}
