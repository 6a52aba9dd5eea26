/*
 * Finds what a change did to a service's settings and writes it to the journal in words. The
 * record is taken before and after the change, and the two are compared on three levels: the
 * service, its pathways and their triage hubs. Nodes are matched by id, and those with differences
 * get one entry each. Values count as equal if they differ merely in how they leave something
 * unset.
 */
import { isDeepStrictEqual } from "node:util";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type {
  PathwayRecord,
  ServiceRecord,
  TriageHubRecord,
} from "../../../src/js/common/records/services/ServiceRecord";
import { humanise } from "../../../src/js/common/utils/texts/humanise";
import { serviceKey } from "../people/organisations";
import { withOwnLists } from "./ownLists";
import type { Managing } from "./servicePeople";

/** Makes a change, and notes for the service's log what is different since. */
export function noting<Result>({ state, manager, service }: Managing, change: () => Result): Result {
  // Held before the change runs. A change that altered this very object in place would leave no
  // difference to find, so it has to put a new record in its place.
  const former = state.services.withId(service.id) ?? service;
  const result = change();
  // Reached once `change` has returned: if it throws, nothing is noted, and work it leaves to a
  // promise would come too late for the comparison.
  const changes = changesOf(former, state.services.withId(service.id) ?? service);
  for (const { nodeId, words } of changes) {
    const organisation = serviceKey(service);
    state.journal.record({ event: "change_settings", person: manager, organisation, nodeId, change: words });
  }
  return result;
}

type Change = { nodeId?: Id; words: string };

function changesOf(former: ServiceRecord, changed: ServiceRecord): Change[] {
  // What they have chosen of the service's own lists changes with these.
  const pathways = kept(withOwnLists({ ...changed, pathways: former.pathways }).pathways, changed.pathways);
  // Only pathways and hubs present on both sides are compared setting by setting. A new or removed
  // one is told by name, in the entry of the node that holds it.
  return [
    ...told(undefined, [
      ...settingsChanged(former, changed),
      ...listChanged("pathway", former.pathways, changed.pathways),
    ]),
    ...pathways.flatMap(([before, now]) => [
      ...told(now.id, [
        ...settingsChanged(before, now),
        ...listChanged("triage hub", before.triageHubs, now.triageHubs),
      ]),
      ...kept(before.triageHubs, now.triageHubs).flatMap(([hub, hubNow]) =>
        told(hubNow.id, settingsChanged(hub, hubNow)),
      ),
    ]),
  ];
}

const told = (nodeId: Id | undefined, words: string[]): Change[] =>
  words.length > 0 ? [{ nodeId, words: words.join("; ") }] : [];

type Node = ServiceRecord | PathwayRecord | TriageHubRecord;

/** They have logs of their own. */
const CHILDREN = ["pathways", "triageHubs"];

function settingsChanged(former: Node, changed: Node): string[] {
  const before = new Map<string, unknown>(Object.entries(former));
  const now = new Map<string, unknown>(Object.entries(changed));
  // Keys of both sides are needed, since a setting may have been added or dropped altogether.
  return [...new Set([...before.keys(), ...now.keys()])]
    .filter((name) => !CHILDREN.includes(name) && !isDeepStrictEqual(meant(before.get(name)), meant(now.get(name))))
    .map((name) => describe(LABELS[name] ?? humanise(name), now.get(name)));
}

/** Pages send empty texts, lists and records for what is unset. */
function meant(value: unknown): unknown {
  if (Array.isArray(value)) return value.length > 0 ? value.map(meant) : null;
  if (typeof value !== "object" || value === null) return value === "" ? null : (value ?? null);
  const parts = Object.entries(value).map(([name, part]) => [name, meant(part)] as const);
  // Within a record, false counts as unset too, so `{ a: false, b: "" }` equals a missing record.
  // A setting that is itself false does not: going from missing to false is told as "no".
  const set = parts.filter(([, part]) => part !== null && part !== false);
  return set.length > 0 ? Object.fromEntries(set) : null;
}

/** Of settings whose keys don't read as words. */
const LABELS: Record<string, string> = {
  dEvedudeResponseTime: "dEvedude response time",
  dEvedudeResponseTimeDescription: "dEvedude response time in words",
};

const LONGEST_VALUE = 60;

/** Lists, formatted and long texts are read where they are set. */
function describe(label: string, value: unknown): string {
  if (value === null || value === undefined || value === "") return `${label}: none`;
  if (typeof value === "boolean") return `${label}: ${value ? "yes" : "no"}`;
  // Text with something like a tag in it, or with more than 60 characters, is told as changed
  // without its value.
  const isPlain = typeof value !== "object" && !/<\w/.test(String(value)) && String(value).length <= LONGEST_VALUE;
  return isPlain ? `${label}: ${value}` : `${label} changed`;
}

type Named = { id: Id; name: string };

function listChanged(kind: string, former: Named[] = [], changed: Named[] = []): string[] {
  const isIn = (nodes: Named[], { id }: Named) => nodes.some((each) => each.id === id);
  const lacking = (nodes: Named[], others: Named[]) => nodes.filter((node) => !isIn(others, node));
  const added = lacking(changed, former).map(({ name }) => `New ${kind}: ${name}`);
  const removed = lacking(former, changed).map(({ name }) => `Removed ${kind}: ${name}`);
  const stayed = former.filter((node) => isIn(changed, node));
  // Both sides hold the former nodes that remain, once in the new order and once in the old, so
  // adding or removing alone is no move. From A, B, C to C, A, D, the new order gives C, A and the
  // old one A, C: moved.
  const isMoved = kept(former, changed).some(([before], place) => before !== stayed[place]);
  return [...added, ...removed, ...(isMoved ? [`New order of the ${kind}s`] : [])];
}

/** Those in both lists, as they were and as they are. */
function kept<Item extends Named>(former: Item[] = [], changed: Item[] = []): [before: Item, now: Item][] {
  // The result follows the order of `changed`, on which the check for moved nodes in listChanged
  // relies.
  return changed.flatMap((now) => {
    const before = former.find(({ id }) => id === now.id);
    return before ? [[before, now]] : [];
  });
}
