import type { ServiceRecord } from "../../../src/js/common/records/services/ServiceRecord";
import type { State } from "../State";
import { isSecureAddress } from "./caseMails";

/**
 * Who may get a referral by e-mail: secure addresses, and those that the services outside the system, or their
 * hospitals, have set for it.
 */
export function takesReferrals(state: State, services: ServiceRecord[], address: string): boolean {
  const isSet = (service: ServiceRecord) => addressesSetBy(state, service).includes(address.trim().toLowerCase());
  return isSecureAddress(address) || services.some((service) => service.isExternal && isSet(service));
}

function addressesSetBy({ services }: State, service: ServiceRecord): string[] {
  const { pathways = [] } = service;
  const nodes = [service, ...pathways, ...pathways.flatMap(({ triageHubs = [] }) => triageHubs)];
  const addresses = nodes.flatMap(({ externalEmailAddresses }) => externalEmailAddresses ?? []);
  return [services.hospitalOf(service)?.externalEmail ?? "", ...addresses].map((each) => each.trim().toLowerCase());
}
