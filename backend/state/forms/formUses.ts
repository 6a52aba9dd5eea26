/*
 * Switches a form on or off for one use. The form must be among the owner's own, or the request is
 * refused before anything changes. Questionnaires are a list that can hold several forms, while
 * every other use has a single place on a service, pathway or triage hub, where a new choice
 * replaces the former one.
 */
import type { FormType, ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import type {
  PathwayRecord,
  ServiceSettings,
  TriageHubRecord,
} from "../../../src/js/common/records/services/ServiceRecord";
import type { Organisation } from "../people/organisations";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { FORM_USES } from "../services/ownLists";
import type { Managing } from "../services/servicePeople";
import { changePathway, changeService, changeTriageHub } from "../services/serviceTree";
import { changePractice } from "./FormOwner";
import { formOf } from "./referralForms";

/** Whether a form is to be used for something; ids as a request brings them. */
export type FormUse = { formType: string; formId: string; isUsed: boolean };

/** Above a service there is nothing to take them from. */
const NEVER_WITHOUT: FormType[] = ["inputForm", "outputForm", "chatForm"];

/** By the service, or by one of its pathways or triage hubs: without a form of its own that one inherits again. */
export function switchUse(
  managing: Managing,
  { formType, formId, isUsed }: FormUse,
  { pathway, triageHub }: { pathway?: PathwayRecord; triageHub?: TriageHubRecord } = {},
): void {
  const { state, service } = managing;
  const form = formOf({ forms: service.forms ?? [] }, formId);
  if (formType === "questionnaireForm" && !pathway) {
    changeService(state, { ...service, questionnaireForms: switched(service.questionnaireForms, form, isUsed) });
    return;
  }
  // The request brings any string; finding it in the list makes it a key that is fit for indexing
  // a node.
  const use = FORM_USES.find((each) => each === formType);
  if (!use) throw new Refusal(404, "No form is used for this.");
  if (!pathway && !isUsed && NEVER_WITHOUT.includes(use)) {
    throw new Refusal(400, "Please choose another form for the service.");
  }

  const change = <Node extends ServiceSettings>(node: Node): Node => {
    // Switching off clears the place only if this very form holds it: where form 5 is in use,
    // switching off 7 leaves 5, and switching off 5 leaves null.
    const isOther = node[use]?.id !== form.id;
    return isUsed ? { ...node, [use]: form } : { ...node, [use]: isOther ? node[use] : null };
  };
  // A hub is changed through its pathway, so this case has to come before that of the pathway
  // alone.
  if (triageHub && pathway) changeTriageHub(managing, pathway, change(triageHub));
  else if (pathway) changePathway(managing, change(pathway));
  else changeService(state, change(service));
}

/** Practices ask patients alone. */
export function switchQuestionnaire(state: State, practice: Organisation, { formType, formId, isUsed }: FormUse): void {
  if (formType !== "questionnaireForm") throw new Refusal(404, "Practices use no form for this.");
  const form = formOf({ forms: practice.forms ?? [] }, formId);
  changePractice(state, practice, { questionnaireForms: switched(practice.questionnaireForms, form, isUsed) });
}

function switched(used: ReferralForm[] = [], form: ReferralForm, isUsed: boolean): ReferralForm[] {
  const others = used.filter(({ id }) => id !== form.id);
  if (!isUsed) return others;
  // A form that is already listed keeps its place: switching on 5 in 3, 5 changes nothing,
  // switching on 7 gives 3, 5, 7.
  return others.length < used.length ? used : [...used, form];
}
