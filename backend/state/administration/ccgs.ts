/*
 * Finds, describes and configures commissioning groups. ccgOf yields the kind of Membership that
 * describeCcg and configureCcg take, so the group and the person's rights in it travel together. A
 * request to configure is read as a whole through CONFIGURATION before anything is written; then
 * the group is changed in place, the change is recorded in the journal, and the people at its
 * practices are told.
 */
import type { CcgRecord } from "../../../src/js/common/records/administration/CcgRecord";
import {
  anyId,
  filledText,
  id,
  isOn,
  listOf,
  optionalText,
  type Reader,
  recordOf,
  refuse,
  settingsIn,
} from "../../readers";
import type { Membership } from "../people/memberships";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { identified } from "../services/ownLists";
import { pictureIn } from "../services/ServicePictures";
import { practicesOf, tellPeopleAt } from "./ccgPractices";

/** What a practice or hospital can belong to. */
export const namesOfCcgs = ({ organisations }: State): { id: number; name: string }[] =>
  organisations.ccgs().map(({ id, name }) => ({ id, name }));

/** As a request names it. */
export function parentCcgIn({ organisations }: State, ccgId: string): Organisation {
  const ccg = organisations.find({ kind: "ccg", id: Number(ccgId) });
  if (!ccg) throw new Refusal(400, "Please select a parent CCG");
  return ccg;
}

/** For whoever works there; the page itself tells those who may not read it. */
export function ccgOf({ memberships }: State, person: Person, ccgId: string): Membership {
  const membership = memberships.find(person, { kind: "ccg", id: Number(ccgId) });
  if (!membership) throw new Refusal(403, "You do not work for this commissioning group.");
  return membership;
}

/**
 * Whoever may not read the group still gets its id, name and both rights, but an empty list of
 * transport options and no word on other providers.
 */
export function describeCcg({ organisation, rights }: Membership): CcgRecord {
  const { id, name, transportOptions = [], enableOtherNhsProvider, selectedExternalHospitalIds = [] } = organisation;
  // A right that is missing altogether becomes false here, so the record carries plain booleans.
  const [canRead, canWrite] = [rights.canRead === true, rights.canWrite === true];
  if (!canRead) return { id, name, canRead, canWrite, transportOptions: [] };
  return { id, name, canRead, canWrite, transportOptions, enableOtherNhsProvider, selectedExternalHospitalIds };
}

/**
 * Wraps another reader, which judges the value first. Missing text becomes "" and fits any limit;
 * with upTo(12, optionalText) a headline of 12 characters passes and one of 13 is refused.
 */
const upTo =
  (longest: number, read: Reader<string | undefined>): Reader<string> =>
  (given) => {
    const text = read(given) ?? "";
    return text.length <= longest ? text : refuse();
  };

/**
 * What pictureIn returns is dropped; the reader hands on the address as text.
 */
const pictureAddress: Reader<string> = (given) => {
  const address = filledText(given);
  pictureIn(address);
  return address;
};

const CONFIGURATION = {
  transportOptions: listOf(
    recordOf({
      id: anyId,
      headline: upTo(12, optionalText),
      name: upTo(40, filledText),
      description: upTo(255, filledText),
      phoneNumber: upTo(11, optionalText),
      color: upTo(6, filledText),
      textColor: upTo(6, optionalText),
      thumbnail: pictureAddress,
      enabled: isOn,
    }),
  ),
  enableOtherNhsProvider: isOn,
  selectedExternalHospitalIds: listOf(id),
};

/** Where cases may go outside the system, its administrators decide alone; a manager's request brings that as it was. */
export function configureCcg(state: State, { person, organisation: ccg }: Membership, given: unknown): void {
  const { transportOptions, ...providers } = settingsIn(CONFIGURATION, given);
  // A request without transport options leaves the stored ones alone. An empty list is truthy, so
  // it does go through identified and its result replaces them.
  if (transportOptions) ccg.transportOptions = identified(state.services, ccg.transportOptions, transportOptions);
  // For everybody else the provider settings are dropped without a refusal, and the transport
  // options are saved all the same.
  if (person.rights.includes("canAdministerSystem")) Object.assign(ccg, providers);
  const change = "The transport options and other NHS providers were saved";
  state.journal.record({ event: "change_settings", person, organisation: ccg, change });
  tellPeopleAt(state, practicesOf(state, ccg));
}
