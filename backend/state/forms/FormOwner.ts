/*
 * Gives services and practices one shape for keeping their forms, so that code which adds, changes
 * or deletes a form needn't know whose it is. A service is replaced by a changed copy, while a
 * practice is changed in place. Either owner reads its lists once, when it is made, and doesn't
 * see what a later keep brings.
 */
import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type { Organisation } from "../people/organisations";
import type { State } from "../State";
import { FORM_USES, inList } from "../services/ownLists";
import { noting } from "../services/serviceChanges";
import type { Managing } from "../services/servicePeople";
import { changeService } from "../services/serviceTree";

/** A service or a practice, with the forms that are its own. */
export type FormOwner = {
  forms: ReferralForm[];
  /** Where one of them is in use, its new version takes its place. */
  keep(forms: ReferralForm[]): void;
  isUsing(form: ReferralForm): boolean;
};

export function serviceWithForms(managing: Managing): FormOwner {
  const { state, service } = managing;
  const { forms = [], questionnaireForms = [], specialistOutcomes = [], pathways = [] } = service;
  // A form may be chosen at any of three levels: the service, its pathways and their triage hubs.
  const nodes = [service, ...pathways, ...pathways.flatMap(({ triageHubs = [] }) => triageHubs)];
  const used = [
    ...nodes.flatMap((node) => FORM_USES.map((use) => node[use])),
    ...specialistOutcomes.map(({ form }) => form),
    ...questionnaireForms,
  ];
  return {
    forms,
    keep: (changed) => noting(managing, () => changeService(state, { ...service, forms: changed })),
    isUsing: ({ id }) => used.some((form) => form?.id === id),
  };
}

export function practiceWithForms(state: State, practice: Organisation): FormOwner {
  const { forms = [], questionnaireForms = [] } = practice;
  return {
    forms,
    keep: (changed) => changePractice(state, practice, { forms: changed }),
    isUsing: ({ id }) => inList(questionnaireForms, id).length > 0,
  };
}

/** Its people learn what they can ask patients now. */
export function changePractice(
  state: State,
  practice: Organisation,
  changes: Pick<Organisation, "forms" | "questionnaireForms">,
): void {
  const { forms, questionnaireForms } = { ...practice, ...changes };
  // Looking the questionnaires up by id in the new list swaps in changed versions and drops
  // deleted ones: with forms 5 and 6, questionnaires 5 and 7 become 5 alone.
  Object.assign(practice, { forms, questionnaireForms: questionnaireForms?.flatMap(({ id }) => inList(forms, id)) });
  for (const { person } of state.memberships.at(practice)) state.changed(person);
}
