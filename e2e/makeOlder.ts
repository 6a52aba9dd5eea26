import compatibility from "@mdn/browser-compat-data/forLegacyNode";
import type { Identifier, SimpleSupportStatement } from "@mdn/browser-compat-data/types";
import type { Page } from "@playwright/test";

/** The oldest iOS that may sign in. The build is made for it, too. */
const VERSION = 15.5;

const { api, javascript } = compatibility;
const { builtins = {} } = javascript;
const { Intl: ofLanguages = {} } = builtins;

const isReached = (version?: string | false | null): boolean =>
  Boolean(version) && Number.parseFloat(String(version).replace("≤", "")) <= VERSION;

const isMeant = ({ version_added, version_removed, flags, prefix, alternative_name }: SimpleSupportStatement) =>
  isReached(version_added) && !isReached(version_removed) && !flags && !prefix && !alternative_name;

const isMissing = ({ __compat }: Identifier): boolean =>
  __compat !== undefined && ![__compat.support.safari_ios ?? []].flat().some(isMeant);

const featuresOf = (group: Identifier): [string, Identifier][] =>
  Object.entries(group).filter(([name]) => name !== "__compat") as [string, Identifier][];

/** Each by its name, a member with its owner's before it. Members come first: without their owner nobody reaches them. */
const MISSING: string[][] = [api, builtins, ofLanguages].flatMap(featuresOf).flatMap(([owner, feature]) => {
  const members = featuresOf(feature).filter(([, member]) => isMissing(member));
  // Under its owner's name stands what makes a new one.
  const isGone = isMissing(feature) || members.some(([name]) => name === owner);
  return [...members.map(([name]) => [owner, name]), ...(isGone ? [[owner]] : [])];
});

/** Takes away what an older phone does not have, as far as a page lets go of it. */
export async function makeOlder(page: Page): Promise<void> {
  await page.addInitScript(removeAll, MISSING);
  await page.addInitScript(refuseLookBehind);
}

/** Runs in the page. */
function removeAll(missing: string[][]): void {
  const places: object[] = [{ Window: window, TypedArray: Object.getPrototypeOf(Int8Array) }, window, Intl];
  for (const [name = "", member] of missing) {
    const place = places.find((each) => name in each);
    if (!place) continue;
    if (!member) {
      Reflect.deleteProperty(place, name);
      continue;
    }
    const owner = Reflect.get(place, name);
    const key = member.startsWith("@@") ? Reflect.get(Symbol, member.slice(2)) : member.replace(/_static$/, "");
    Reflect.deleteProperty(owner, key);
    // "Response.json" is not what each response has under this name.
    if (owner.prototype && !member.endsWith("_static")) Reflect.deleteProperty(owner.prototype, key);
  }
}

/** Runs in the page. The build turns expressions that an old browser can't read into calls of this. */
function refuseLookBehind(): void {
  const refuse = ([source]: unknown[]): void => {
    if (/\(\?<[=!]/.test(String(source))) throw new SyntaxError("Invalid regular expression");
  };
  window.RegExp = new Proxy(RegExp, {
    apply(target, self, values) {
      refuse(values);
      return Reflect.apply(target, self, values);
    },
    construct(target, values, created) {
      refuse(values);
      return Reflect.construct(target, values, created);
    },
  });
}
