/*
 * Lays out commissioning groups, their practices, hospitals and services as a tree, and finds
 * organisations again by the keys of that tree. A key is the path from the group down, so
 * contentOf, which writes keys, and SINGLE, which reads them, must change together. Unknown groups
 * and organisations are refused with a 404.
 */
import type {
  OrganisationStructure,
  OrganisationTreeNode,
} from "../../../src/js/common/records/administration/OrganisationTree";
import type { Organisation, OrganisationKey } from "../people/organisations";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import type { Hospital } from "../services/services";
import { practicesOf } from "./ccgPractices";
import { servicesOf } from "./hospitals";

/** The groups alone, unless everything or one group's content is asked for. */
export function organisationStructure(
  state: State,
  { isFetchAll, ccgId }: Record<"isFetchAll" | "ccgId", string>,
): OrganisationStructure {
  // A named group wins over isFetchAll, and only its content is returned.
  if (ccgId) return { ccgId, children: contentOf(state, ccgWithId(state, ccgId)) };
  const isFetchedAll = isFetchAll === "true";
  // Unless everything is fetched, the groups have no children property at all, rather than an
  // empty list.
  const ccgs = state.organisations.ccgs().map((ccg) => ({
    key: String(ccg.id),
    title: ccg.name,
    ...(isFetchedAll && { children: contentOf(state, ccg) }),
  }));
  return { ccgs, isFetchedAll };
}

function ccgWithId({ organisations }: State, id: string): Organisation {
  const ccg = organisations.find({ kind: "ccg", id: Number(id) });
  if (!ccg) throw new Refusal(404, "There is no such commissioning group.");
  return ccg;
}

/** Those to which cases still come, or from which. */
export function membersOf(state: State, ccg: Organisation): { practices: Organisation[]; hospitals: Hospital[] } {
  const isPresent = ({ removed }: Organisation | Hospital) => !removed;
  // The hospital's parentCcg is turned into a number, since a strict comparison of a text with the
  // group's id would never match.
  const hospitals = state.services.hospitals().filter(({ parentCcg }) => Number(parentCcg) === ccg.id);
  return { practices: practicesOf(state, ccg).filter(isPresent), hospitals: hospitals.filter(isPresent) };
}

/**
 * Both holders are there even when they are empty. In group 5, service 21 of hospital 8 has the
 * key "5/hospitals/8/departments/21".
 */
function contentOf(state: State, ccg: Organisation): OrganisationTreeNode[] {
  const { practices, hospitals } = membersOf(state, ccg);
  return [
    {
      key: `${ccg.id}/practices`,
      title: "Practices",
      children: practices.map(({ id, name }) => ({ key: `${ccg.id}/practices/${id}`, title: name })),
    },
    {
      key: `${ccg.id}/hospitals`,
      title: "Hospitals",
      children: hospitals.map((hospital) => {
        const key = `${ccg.id}/hospitals/${hospital.id}`;
        const children = servicesOf(state, hospital).map(({ id, name }) => ({
          key: `${key}/departments/${id}`,
          title: name,
        }));
        return { key, title: hospital.name, children };
      }),
    },
  ];
}

/**
 * "5/practices/3" is practice 3, "5/hospitals/8/departments/21" is service 21 and "5" is a group.
 * "5/practices" and "5/hospitals/8" match none of them.
 */
const SINGLE = { practice: /^\d+\/practices\/(\d+)$/, service: /\/departments\/(\d+)$/, ccg: /^(\d+)$/ } as const;

/** Also by the keys that name no group, such as "0/practices/3". Nothing for what only holds others. */
function organisationAt(key: string): OrganisationKey | undefined {
  for (const kind of ["practice", "service", "ccg"] as const) {
    const [, id] = SINGLE[kind].exec(key) ?? [];
    if (id) return { kind, id: Number(id) };
  }
  return undefined;
}

/**
 * A key that only holds others is refused just like one whose organisation does not exist.
 */
export function organisationWithKey({ organisations }: State, key: string): Organisation {
  const place = organisationAt(key);
  const organisation = place && organisations.find(place);
  if (!organisation) throw new Refusal(404, "There is no such organisation.");
  return organisation;
}

/** The one with this key, and all below it. */
export function organisationsUnder(state: State, key: string): OrganisationKey[] {
  const [ccgId = ""] = key.split("/");
  // There is no group 0 to build a tree from, so such a key stands for its one organisation alone.
  if (ccgId === "0") return [organisationWithKey(state, key)];
  const ccg = ccgWithId(state, ccgId);
  // The keys come from the tree as shown, so removed practices and hospitals are left out. The
  // slash added in the filter keeps "5/hospitals/1" from also taking "5/hospitals/12". Holders are
  // dropped at the end: "5/hospitals/8" yields just the services of that hospital. A key that is
  // not in the group's tree gives an empty list.
  const keys = keysIn({ key: ccgId, title: ccg.name, children: contentOf(state, ccg) });
  return keys
    .filter((each) => each === key || each.startsWith(`${key}/`))
    .flatMap((each) => organisationAt(each) ?? []);
}

/**
 * Goes down the whole tree, each key before those below it.
 */
const keysIn = ({ key, children = [] }: OrganisationTreeNode): string[] => [key, ...children.flatMap(keysIn)];
