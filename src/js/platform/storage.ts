/*
 * With all cookies blocked a browser hands out no storage, and a full one takes nothing new. What cannot be stored the
 * page remembers by itself, until it is closed. The other tabs hear of it: they share one session with the server, and go
 * by what is stored when they ask whose it is. This is in place before any other module looks for what is stored.
 */

type Told = { name: string; value: string | null };

/** Where storage is blocked, this may be, too. */
function openChannel(): BroadcastChannel | undefined {
  try {
    return new BroadcastChannel("vornalix_storage");
  } catch {
    return undefined;
  }
}

const tabs = openChannel();

const tellTabs = (name: string, value: string | null): void => tabs?.postMessage({ name, value } satisfies Told);

class PageStorage {
  private readonly entries = new Map<string, string>();

  get length(): number {
    return this.entries.size;
  }

  key(index: number): string | null {
    return [...this.entries.keys()][index] ?? null;
  }

  getItem(name: string): string | null {
    return this.entries.get(String(name)) ?? null;
  }

  setItem(name: string, value: string): void {
    this.entries.set(String(name), String(value));
  }

  removeItem(name: string): void {
    this.entries.delete(String(name));
  }

  clear(): void {
    this.entries.clear();
  }
}

class SharedPageStorage extends PageStorage {
  override setItem(name: string, value: string): void {
    super.setItem(name, value);
    tellTabs(String(name), String(value));
  }

  override removeItem(name: string): void {
    super.removeItem(name);
    tellTabs(String(name), null);
  }
}

for (const [name, Substitute] of [
  ["localStorage", SharedPageStorage],
  ["sessionStorage", PageStorage],
] as const) {
  try {
    window[name].getItem("");
  } catch {
    Object.defineProperty(window, name, { value: new Substitute(), configurable: true });
  }
}

const { getItem, setItem, removeItem } = Storage.prototype;

type Refused = {
  value: string;
  /** What the storage kept in its place. */
  instead: string | null;
};

const ownMemory = new PageStorage();

/** What all tabs' storage refuses stays with the tab: the sign-in page opens what would else be locked on the next. */
const besides = (storage: Storage): Pick<Storage, "getItem" | "setItem" | "removeItem"> =>
  storage === window.localStorage ? window.sessionStorage : ownMemory;

const nameBesides = (name: string): string => `refused ${name}`;

function forgetBesides(storage: Storage, name: string): void {
  if (besides(storage).getItem(nameBesides(name)) === null) return;
  besides(storage).removeItem(nameBesides(name));
  if (storage === window.localStorage) tellTabs(nameBesides(name), null);
}

Object.assign(Storage.prototype, {
  getItem(this: Storage, name: string): string | null {
    const stored = getItem.call(this, name);
    const refused = besides(this).getItem(nameBesides(name));
    if (refused === null) return stored;
    const { value, instead }: Refused = JSON.parse(refused);
    // Else another tab has stored something newer.
    return stored === instead ? value : stored;
  },

  setItem(this: Storage, name: string, value: string): void {
    try {
      setItem.call(this, name, value);
      forgetBesides(this, name);
    } catch {
      const refused = JSON.stringify({ value: String(value), instead: getItem.call(this, name) } satisfies Refused);
      // Where there is no room for this one either, the former must not be found by the next page.
      besides(this).removeItem(nameBesides(name));
      besides(this).setItem(nameBesides(name), refused);
      if (this === window.localStorage) tellTabs(nameBesides(name), refused);
    }
  },

  removeItem(this: Storage, name: string): void {
    removeItem.call(this, name);
    forgetBesides(this, name);
  },
});

tabs?.addEventListener("message", ({ data: { name, value } }: MessageEvent<Told>) => {
  const { localStorage, sessionStorage } = window;
  const memory = localStorage instanceof SharedPageStorage ? localStorage : sessionStorage;
  // The tab that has told it has told all.
  const { setItem, removeItem } = memory instanceof PageStorage ? PageStorage.prototype : memory;
  if (value === null) removeItem.call(memory, name);
  else setItem.call(memory, name, value);
  window.dispatchEvent(new StorageEvent("storage"));
});

export {};
