import type { List } from "immutable";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { CallStrategy, ServiceSettings } from "../../../../common/records/services/ServiceRecord";
import type { Holding } from "../../../../common/utils/store/holding";
import { type Entry, hasRole, type Service } from "../entries";

/** Who is called before whom on a day. Specialists stand by their ids. */
export type CallOrder = {
  /** "YYYY-MM-DD" */
  day: string;
  /** Whose first on call is shown and changed. */
  role: Id | undefined;
  /** Somebody is called before somebody else. */
  isInTurn: boolean;
  /** All of the service, those on duty first. */
  everybody: Id[];
  /** Those that the role leaves on the screen; their places are told. The first can be first on call. */
  shown: Id[];
  onDuty: ReadonlySet<Id>;
  firstOnCall: ReadonlySet<Id>;
  /** Whom the server takes for first on call: whoever only shares their rota has no role here. */
  canBeFirst: ReadonlySet<Id>;
};

const IN_TURN: (CallStrategy | null | undefined)[] = [
  "Sequential",
  "FirstOnCall",
  "FirstOnCallRandom",
  "FirstOnCallSequential",
];

/** Of the service, its pathways and their triage hubs. */
export function callStrategiesOf(service: Service): (CallStrategy | null | undefined)[] {
  const pathways = service.get("pathways")?.toArray() ?? [];
  const hubs = pathways.flatMap((pathway) => pathway.get("triageHubs")?.toArray() ?? []);
  const nodes: Holding<Pick<ServiceSettings, "callStrategy">>[] = [service, ...pathways, ...hubs];
  return nodes.map((node) => node.get("callStrategy"));
}

/** Whether the places in the call order mean something. */
export const showSerialNumber = (service: Service): boolean =>
  callStrategiesOf(service).some((strategy) => IN_TURN.includes(strategy));

type Roster = {
  service: Service;
  roster: List<Entry>;
  /** Those of the roster's entries that are on the screen. */
  shown: Iterable<Entry>;
  day: string;
  roles: Id[];
};

const idOf = (entry: Entry): Id => entry.get("specialist").get("id");

export function callOrderOf({ service, roster, shown, day, roles }: Roster): CallOrder {
  const entries = roster.toArray();
  const isFirst = (entry: Entry): boolean =>
    entry.get("firstOnCalls").some((first) => first.get("date") === day && roles.includes(first.get("role")));
  const isOnDuty = (entry: Entry): boolean => !(entry.get("rosters").get(day)?.isEmpty() ?? true);
  const firstOnCall = new Set(entries.filter(isFirst).map(idOf));
  const onDuty = new Set(entries.filter(isOnDuty).map(idOf));

  const ids = entries.map(idOf);
  const onDutyFirst = [...ids.filter((id) => onDuty.has(id)), ...ids];
  const others = (service.get("specialists")?.toArray() ?? []).map((specialist) => specialist.get("id"));
  const everybody = [...new Set([...firstOnCall, ...onDutyFirst, ...others])];
  const shownIds = new Set(Array.from(shown, idOf));
  const inOrder = everybody.filter((id) => shownIds.has(id));
  const canBeFirst = new Set(entries.filter((entry) => !entry.get("followed") && hasRole(entry, roles)).map(idOf));
  const leader = inOrder.find((id) => canBeFirst.has(id) && (onDuty.has(id) || firstOnCall.has(id)));
  return {
    day,
    role: roles[0],
    isInTurn: showSerialNumber(service),
    everybody,
    shown: leader === undefined ? inOrder : [leader, ...inOrder.filter((id) => id !== leader)],
    onDuty,
    firstOnCall,
    canBeFirst,
  };
}

/** Which places a specialist can take, counted from 0: the first, and those of others on duty. */
export function placesToTake({ shown, onDuty, canBeFirst }: CallOrder, specialist: Id): number[] {
  const isFirst = shown[0] === specialist;
  const canTake = (holder: Id, place: number): boolean =>
    place === 0 ? canBeFirst.has(specialist) : onDuty.has(holder) && (!isFirst || canBeFirst.has(holder));
  return shown.flatMap((holder, place) => (canTake(holder, place) ? [place] : []));
}

/** What has to be saved: the order, and then who is first on call, where that changes. */
export type Reordering = { specialistIds: Id[]; first?: { roleId: Id; userId: Id } };

/** Both change places, and whoever takes that of the first on call is first from then on. */
export function moveTo(order: CallOrder, specialist: Id, place: number): Reordering | undefined {
  const { role, everybody, shown, firstOnCall } = order;
  const other = shown[place];
  if (other === undefined) return undefined;
  const isFirst = firstOnCall.has(specialist);
  const userId = place === 0 ? specialist : other;
  const first = role !== undefined && isFirst === place > 0 ? { roleId: role, userId } : undefined;
  if (other === specialist && !first) return undefined;
  const takes = new Map([
    [specialist, other],
    [other, specialist],
  ]);
  // Those that the role hides keep their places.
  const moved = shown.map((id) => takes.get(id) ?? id);
  return { specialistIds: everybody.map((id) => (shown.includes(id) ? (moved.shift() ?? id) : id)), first };
}

/** With the first duty of a day its specialist follows those who have one; nothing when that changes no order. */
export function orderWithDutyOf({ isInTurn, everybody, onDuty }: CallOrder, specialist: Id): Id[] | undefined {
  if (!isInTurn || onDuty.has(specialist)) return undefined;
  const others = everybody.filter((id) => id !== specialist);
  const place = others.findLastIndex((id) => onDuty.has(id)) + 1;
  return [...others.slice(0, place), specialist, ...others.slice(place)];
}

/** "First on call", "2nd on call"; places are counted from 0. */
export function placeText(place: number): string {
  return place === 0 ? "First on call" : `${place + 1}${ordinalEnding(place + 1)} on call`;
}

function ordinalEnding(count: number): string {
  const isTeen = [11, 12, 13].includes(count % 100);
  return (!isTeen && ["th", "st", "nd", "rd"][count % 10]) || "th";
}
