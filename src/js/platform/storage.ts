/*
 * With all cookies blocked a browser hands out no storage, and a full one takes nothing new. What is refused takes the
 * place of what was stored: the tab keeps it instead, and where it can't, the page. Other tabs hear of it: they share one
 * session with the server, and ask here whose it is. This is in place before any other module looks for what is stored.
 */

type Entries = Pick<Storage, "getItem" | "setItem" | "removeItem">;

type Told = { name: string; value: string | null };

for (const name of ["localStorage", "sessionStorage"] as const) {
  try {
    window[name].getItem("");
  } catch {
    // There is nothing behind it: it refuses whatever it is asked.
    Object.defineProperty(window, name, { value: Object.create(Storage.prototype), configurable: true });
  }
}

/** Where storage is blocked, this may be, too. */
const tabs = attempt(() => new BroadcastChannel("vornalix_storage"));

const { getItem, setItem, removeItem } = Storage.prototype;

const entriesOfPage = new Map<string, string>();

const page: Entries = {
  getItem: (name) => entriesOfPage.get(name) ?? null,
  setItem: (name, value) => void entriesOfPage.set(name, value),
  removeItem: (name) => void entriesOfPage.delete(name),
};

/** What all tabs' storage refuses outlives the page: a reload must not open what was locked. */
const besides = (storage: Storage): Entries => (storage === window.localStorage ? window.sessionStorage : page);

const nameBesides = (name: string): string => `refused ${name}`;

function keepBesides(storage: Storage, name: string, value: string | null): void {
  if (value === null) besides(storage).removeItem(nameBesides(name));
  else besides(storage).setItem(nameBesides(name), value);
}

/** Removing works in a full storage, too. */
function replaceStored(storage: Storage, name: string, value: string | null): void {
  attempt(() => removeItem.call(storage, name));
  keepBesides(storage, name, value);
  if (storage === window.localStorage) tabs?.postMessage({ name, value } satisfies Told);
}

function attempt<Result>(action: () => Result): Result | null {
  try {
    return action();
  } catch {
    return null;
  }
}

Object.assign(Storage.prototype, {
  getItem(this: Storage, name: string): string | null {
    return attempt(() => getItem.call(this, name)) ?? besides(this).getItem(nameBesides(name));
  },

  setItem(this: Storage, name: string, value: string): void {
    try {
      setItem.call(this, name, value);
      keepBesides(this, name, null);
    } catch {
      replaceStored(this, name, String(value));
    }
  },

  removeItem(this: Storage, name: string): void {
    replaceStored(this, name, null);
  },
} satisfies Entries);

tabs?.addEventListener("message", ({ data: { name, value } }: MessageEvent<Told>) => {
  // What went from the storage itself the browser tells of.
  if (besides(window.localStorage).getItem(nameBesides(name)) === value) return;
  keepBesides(window.localStorage, name, value);
  window.dispatchEvent(new StorageEvent("storage"));
});

export {};
