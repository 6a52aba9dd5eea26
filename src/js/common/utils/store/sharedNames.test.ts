import { readdirSync, readFileSync } from "node:fs";
import { dirname, join, resolve } from "node:path";
import { beforeEach, expect, test, vi } from "vitest";

/** What was made since the modules were last loaded anew: the action sets' names, and those that slices hear from any set. */
const loaded = vi.hoisted(() => ({ sets: new Map<string, string[]>(), heard: new Set<string>() }));

vi.mock("./buildActions", async (original) => {
  const module = await original<typeof import("./buildActions")>();
  const buildActions: typeof module.buildActions = (table, setName) => {
    const set = module.buildActions(table, setName);
    const names = Object.keys(set.Keys);
    loaded.sets.set(setName ?? `the set without a name that has ${names[0]}`, names);
    return set;
  };
  return { ...module, buildActions };
});

vi.mock("./createReducer", async (original) => {
  const module = await original<typeof import("./createReducer")>();
  const createReducer: typeof module.createReducer = (initial) => {
    const builder = module.createReducer(initial);
    const { reactTo } = builder;
    builder.reactTo = (reactions) => {
      for (const name of Object.keys(reactions)) loaded.heard.add(name);
      return reactTo(reactions);
    };
    return builder;
  };
  return { ...module, createReducer };
});

/** On a busy machine, for all the actions of a page. */
const LOADING_TIME = 180_000;

const SOURCES = resolve("src/js");
const FILES = new Set(readdirSync(SOURCES, { recursive: true, encoding: "utf8" }).map((file) => join(SOURCES, file)));
const PAGES = readdirSync(SOURCES).filter((area) => FILES.has(join(SOURCES, area, "store.ts")));

const IMPORTS = /^(?:import|export)\s(?!type\b)[^"';]*?\bfrom "(\.[^"]+)"|\bimport\("(\.[^"]+)"\)/gm;

/** Whatever a page may come to load, at once or later. */
function addReached(file: string, reached: Set<string>): Set<string> {
  if (reached.has(file)) return reached;
  reached.add(file);
  for (const [, atOnce, later] of readFileSync(file, "utf8").matchAll(IMPORTS)) {
    const target = join(dirname(file), atOnce ?? later ?? "");
    const found = [".ts", ".tsx", "/index.ts", "/index.tsx"].find((end) => FILES.has(target + end));
    if (found) addReached(target + found, reached);
  }
  return reached;
}

beforeEach(() => {
  // A page fetches its other screens after some seconds. By then there is none here.
  vi.useFakeTimers({ toFake: ["setTimeout"] });
  vi.stubGlobal("window", { location: { search: "", hash: "", pathname: "/" }, addEventListener: vi.fn() });
  vi.resetModules();
  loaded.sets.clear();
  loaded.heard.clear();
  return () => {
    vi.unstubAllGlobals();
    vi.useRealTimers();
  };
});

test.each(PAGES)(
  "whenever sets of the %s page share a name, its slices say whose they hear",
  async (page) => {
    await import(join(SOURCES, page, "store.ts"));
    const heard = [...loaded.heard];
    expect(heard).not.toEqual([]);
    const reached = addReached(join(SOURCES, page, "main.tsx"), new Set());
    for (const file of reached) if (file.includes("/actions/")) await import(file);

    const shared = heard.flatMap((name) => {
      const sets = [...loaded.sets].flatMap(([set, names]) => (names.includes(name) ? [set] : []));
      return sets.length > 1 ? [`${name}: ${sets.join(", ")}`] : [];
    });
    expect(shared, "reactOnlyTo names one of them, reactToEvery means all").toEqual([]);
  },
  LOADING_TIME,
);
