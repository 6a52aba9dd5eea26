/*
 * Decides which views of a service its user may open. SERVICE_VIEWS ties each view to an address
 * and to rights, maySee checks those rights on the service record, and firstViewFor goes through
 * the same table to find the opening view.
 */
import type { ServiceRights } from "../../common/records/people/UserRecord";
import type { ServiceRecord } from "../../common/records/services/ServiceRecord";
import type { View } from "../../common/reducers/ui";
import type { Persistent } from "../../common/utils/store/persistent";

type Service = Persistent<ServiceRecord>;

type ServiceView = {
  address: string;
  /** Whoever may do one of these for the service may see the view. */
  rights: readonly (keyof ServiceRights | "isSpecialist")[];
};

/** The page opens with the first one that its user may see. */
export const SERVICE_VIEWS = {
  roster: { address: "/roster", rights: ["isSpecialist", "canRead"] },
  analytics: { address: "/analytics", rights: ["canReport"] },
  forms: { address: "/admin/forms", rights: ["canConfigureReferralForms"] },
  configuration: { address: "/admin/configuration", rights: ["canManageConfiguration"] },
  outcomes: { address: "/outcomes", rights: ["canManagePatientFlow"] },
  ers: { address: "/ers", rights: ["canBookErs"] },
  inbox: { address: "/admin/inbox", rights: ["canReport", "canRead", "canBookErs"] },
  users: { address: "/admin/users", rights: ["canRead"] },
  files: { address: "/files", rights: ["canRead"] },
} as const satisfies Partial<Record<View, ServiceView>>;

export type ServiceViewName = keyof typeof SERVICE_VIEWS;

export function maySee(service: Service, view: View): boolean {
  // A view that is not in the table gets an empty list of rights, for which some() is false, so
  // nobody may see it.
  const { rights = [] }: Partial<ServiceView> = SERVICE_VIEWS[view as ServiceViewName] ?? {};
  return rights.some((right) => service.get(right));
}

export function firstViewFor(service: Service): ServiceViewName | undefined {
  // The keys come in the order the table is written, so moving an entry can change the opening
  // view: canReport alone leads to analytics, canRead to the roster.
  return (Object.keys(SERVICE_VIEWS) as ServiceViewName[]).find((view) => maySee(service, view));
}
