/*
 * With all cookies blocked a browser hands out no storage, and a full one takes nothing new. What cannot be stored the
 * page remembers by itself, until it is closed. This is in place before any other module looks for what is stored.
 */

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

for (const name of ["localStorage", "sessionStorage"] as const) {
  try {
    window[name].getItem("");
  } catch {
    Object.defineProperty(window, name, { value: new PageStorage(), configurable: true });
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
      besides(this).removeItem(nameBesides(name));
    } catch {
      const refused = { value: String(value), instead: getItem.call(this, name) };
      besides(this).setItem(nameBesides(name), JSON.stringify(refused));
    }
  },

  removeItem(this: Storage, name: string): void {
    removeItem.call(this, name);
    besides(this).removeItem(nameBesides(name));
  },
});

export {};
