import { saveNamed, type WorkName } from "../typing/unsavedWork";

/*
 * What is open in two tabs is written in one of them, or an older text would come back over a newer one: in the tab that
 * has opened it last, or where somebody has begun to write. It holds a lock meanwhile. The next tab asks for it, and gets
 * it once the former one has saved. A video call is in one tab in the same way, whichever has the report on it.
 */

type Message = { name: WorkName; kind: "wanted" | "unsaved"; at: number };

/** A tab that a phone has put to sleep answers nobody; it has saved before. */
const PATIENCE = 5000;
/** Within it every other tab answers: later, both would go on with the same text. */
const TIME_TO_SAVE = 4000;

type Hold = { name: WorkName; isTaken: Promise<boolean>; release: () => void };

const watchers = new Set<(name: WorkName, isElsewhere: boolean) => void>();
/** Written in another tab now: what this one still shows of them is old. */
const elsewhere = new Set<WorkName>();
const refusals = new EventTarget();

/** By the kind of work: a tab has one text and one call. */
const holds = new Map<string, Hold>();
let tabs: BroadcastChannel | undefined;

const lockOf = (name: WorkName): string => `vornalix ${name}`;
const kindOf = (name: WorkName): string => name.slice(0, name.indexOf(" "));

function holdOn(name: WorkName): Hold | undefined {
  const held = holds.get(kindOf(name));
  return held?.name === name ? held : undefined;
}

/** False when another tab has changes that it can't save now: they would be lost. */
export function takeToThisTab(name: WorkName): Promise<boolean> {
  return hold(name, (released) => take(name, released));
}

/** False when another tab has it, which keeps it. */
export function takeIfFree(name: WorkName): Promise<boolean> {
  return hold(name, (released) =>
    lock(name, { ifAvailable: true }, released).then(
      () => true,
      () => false,
    ),
  );
}

function hold(name: WorkName, take: (released: Promise<void>) => Promise<boolean>): Promise<boolean> {
  if (!globalThis.navigator?.locks) return Promise.resolve(true);
  const known = holdOn(name);
  if (known) return known.isTaken;
  holds.get(kindOf(name))?.release();
  let release = (): void => {};
  const released = new Promise<void>((resolve) => {
    release = resolve;
  });
  const own: Hold = { name, release, isTaken: take(released) };
  holds.set(kindOf(name), own);
  own.isTaken.then((isTaken) => {
    if (isTaken) elsewhere.delete(name);
    else forget(own);
  });
  released.then(() => forget(own));
  return own.isTaken;
}

export function isInOtherTab(name: WorkName): boolean {
  return elsewhere.has(name);
}

function tell(name: WorkName, isElsewhere: boolean): void {
  if (isElsewhere) elsewhere.add(name);
  else elsewhere.delete(name);
  for (const watch of watchers) watch(name, isElsewhere);
}

function forget(former: Hold): void {
  if (holdOn(former.name) === former) holds.delete(kindOf(former.name));
}

async function take(name: WorkName, released: Promise<void>): Promise<boolean> {
  listen()?.postMessage({ name, kind: "wanted", at: Date.now() } satisfies Message);
  const waiting = new AbortController();
  const refuse = (): void => waiting.abort("unsaved");
  refusals.addEventListener(name, refuse, { once: true });
  const patience = setTimeout(() => waiting.abort("asleep"), PATIENCE);
  try {
    await lock(name, { signal: waiting.signal }, released);
  } catch {
    if (waiting.signal.reason === "unsaved") return false;
    await lock(name, { steal: true }, released);
  } finally {
    clearTimeout(patience);
    refusals.removeEventListener(name, refuse);
  }
  return true;
}

/** Resolves once it is held, which lasts until it is released or stolen, or the page goes. */
function lock(name: WorkName, options: LockOptions, released: Promise<void>): Promise<void> {
  return new Promise((resolve, reject) => {
    const keep = async (granted: Lock | null): Promise<void> => {
      if (!granted) throw new Error("Another tab has it");
      resolve();
      await released;
    };
    navigator.locks.request(lockOf(name), options, keep).catch((error: unknown) => {
      reject(error);
      // Stolen.
      if (!options.signal?.aborted && holdOn(name)) holds.delete(kindOf(name));
    });
  });
}

/** For a screen with this text: hears whether another tab has it. What comes back ends it. */
export function watchTabs(name: WorkName, onChange: (isElsewhere: boolean) => void): () => void {
  const watch = (changed: WorkName, isElsewhere: boolean): void => {
    if (changed === name) onChange(isElsewhere);
  };
  watchers.add(watch);
  listen();
  globalThis.navigator?.locks?.query().then(({ held = [] }) => {
    const isTaken = !holdOn(name) && held.some((one) => one.name === lockOf(name));
    if (isTaken && watchers.has(watch)) tell(name, true);
  });
  return () => void watchers.delete(watch);
}

function listen(): BroadcastChannel | undefined {
  if (!tabs && globalThis.navigator?.locks) {
    tabs = new BroadcastChannel("vornalix_texts");
    tabs.addEventListener("message", ({ data }: MessageEvent<Message>) => void heed(data));
  }
  return tabs;
}

async function heed({ name, kind, at }: Message): Promise<void> {
  if (kind === "unsaved") {
    refusals.dispatchEvent(new Event(name));
    return;
  }
  tell(name, true);
  const timeLeft = at + TIME_TO_SAVE - Date.now();
  // Heard too late, it would overwrite what the other tab has written since.
  const isUnsaved = timeLeft > 0 && !(await isSavedWithin(timeLeft, name));
  if (isUnsaved && Date.now() < at + PATIENCE) {
    tell(name, false);
    tabs?.postMessage({ name, kind: "unsaved", at } satisfies Message);
  } else holdOn(name)?.release();
}

function isSavedWithin(time: number, name: WorkName): Promise<boolean> {
  const patience = new Promise<boolean>((resolve) => setTimeout(resolve, time, false));
  return Promise.race([saveNamed(name), patience]);
}
