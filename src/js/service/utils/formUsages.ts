import { List } from "immutable";
import type { FormType, FormUsages, ReferralForm } from "../../common/records/forms/ReferralForm";
import type { PracticeRecord } from "../../common/records/practices/PracticeRecord";
import type { PathwayRecord, ServiceRecord, TriageHubRecord } from "../../common/records/services/ServiceRecord";
import type { Holding } from "../../common/utils/store/holding";
import { mapOf, type Persistent } from "../../common/utils/store/persistent";

type Form = Persistent<ReferralForm> | null | undefined;
type Service = Persistent<ServiceRecord>;
type Practice = Persistent<PracticeRecord>;
type Hub = Persistent<TriageHubRecord>;

/** These fields, of whatever has them. */
type With<Key extends keyof ServiceRecord> = Holding<{ [Name in Key]?: Persistent<ServiceRecord[Name]> }>;

/** Whose forms are designed. */
export type FormEntity = { entityType: "service"; entity: Service } | { entityType: "practice"; entity: Practice };

/** What a service, its pathways and their triage hubs each have one form for. */
const SINGLE_FORMS = ["inputForm", "outputForm", "chatForm", "prescreenForm"] as const;

/** Whoever may use forms. */
export type FormUser = With<(typeof SINGLE_FORMS)[number] | "questionnaireForms">;

const isForm = (form: Form, other: Form): boolean => Boolean(form) && form?.get("id") === other?.get("id");

const hasForm = (node: With<(typeof SINGLE_FORMS)[number]>, form: Form): boolean =>
  SINGLE_FORMS.some((use) => isForm(form, node.get(use)));

/** Whether it has the form for this purpose. */
export const usesFormAs = (user: FormUser, form: Form, purpose: FormType): boolean =>
  purpose === "questionnaireForm" ? asksPatients(user, form) : isForm(form, user.get(purpose));

const asksPatients = (owner: With<"questionnaireForms">, form: Form): boolean =>
  owner.get("questionnaireForms")?.some((one) => isForm(form, one)) ?? false;

const hubsOf = (service: Service): List<Hub> =>
  pathwaysOf(service).flatMap((pathway) => pathway.get("triageHubs") ?? List());

const pathwaysOf = (service: Service): List<Persistent<PathwayRecord>> => service.get("pathways") ?? List();

/** Whoever uses the form for anything. */
export function getServiceFormUsages(service: Service, form: Form): Persistent<FormUsages> {
  const usedByService = hasForm(service, form) || asksPatients(service, form);
  const usedByPathways = pathwaysOf(service).filter((pathway) => hasForm(pathway, form));
  const usedByTriageHubs = hubsOf(service).filter((hub) => hasForm(hub, form));
  const used = usedByService || usedByPathways.size > 0 || usedByTriageHubs.size > 0;
  return mapOf({ usedByService, usedByPathways, usedByTriageHubs, used });
}

export function getPracticeFormUsages(practice: Practice, form: Form): Persistent<FormUsages> {
  const used = asksPatients(practice, form);
  return mapOf({ usedByPractice: used, used });
}

/** Whoever uses the form for one purpose. */
export function getUsagesAs(
  formType: FormType,
  { entityType, entity }: FormEntity,
  form: Form,
): Persistent<FormUsages> {
  const isUser = (user: FormUser): boolean => usesFormAs(user, form, formType);
  if (entityType === "practice") return mapOf({ formType, usedByPractice: isUser(entity) });
  const isAsking = formType === "questionnaireForm";
  return mapOf({
    formType,
    usedByService: isUser(entity),
    // Patients are asked by the service alone.
    usedByPathways: isAsking ? List() : pathwaysOf(entity).filter(isUser),
    usedByTriageHubs: isAsking ? List() : hubsOf(entity).filter(isUser),
  });
}

/** With its pathway's name, as hubs of several pathways may have the same one. */
export function hubName(service: Service, hub: Hub): string {
  const isHub = (other: Hub): boolean => other.get("id") === hub.get("id");
  const pathway = pathwaysOf(service).find((one) => one.get("triageHubs")?.some(isHub) ?? false);
  return [pathway?.get("name"), hub.get("name")].filter(Boolean).join(" / ");
}

type NamedUser = { key: string; name: string; user: FormUser };

/** Each of these users of a form, by its name. */
export function usersAmong(service: Service, usages: Persistent<FormUsages>): NamedUser[] {
  return [
    ...(usages.get("usedByService") ? [{ key: "service", name: service.get("name"), user: service }] : []),
    ...(usages.get("usedByPathways") ?? []).map((pathway) => ({
      key: `pathway ${pathway.get("id")}`,
      name: pathway.get("name"),
      user: pathway,
    })),
    ...(usages.get("usedByTriageHubs") ?? []).map((hub) => ({
      key: `hub ${hub.get("id")}`,
      name: hubName(service, hub),
      user: hub,
    })),
  ];
}

/** A form in use is not deleted; the report of an outcome is in use, too. */
export function isFormInUse({ entityType, entity }: FormEntity, form: Form): boolean {
  if (entityType === "practice") return asksPatients(entity, form);
  const nodes: With<"specialistOutcomes">[] = [entity, ...pathwaysOf(entity), ...hubsOf(entity)];
  const isReport = (node: (typeof nodes)[number]): boolean =>
    node.get("specialistOutcomes")?.some((outcome) => outcome.get("form")?.get("id") === form?.get("id")) ?? false;
  return Boolean(getServiceFormUsages(entity, form).get("used")) || nodes.some(isReport);
}
