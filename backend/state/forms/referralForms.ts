/*
 * Creates, imports, copies, saves, deletes and exports forms. Changes go through a form owner:
 * each builds a whole new list from the owner's present one and hands it to keep, so the same
 * steps serve services and practices. Export alone starts from a person and searches the
 * organisations where that person may configure forms.
 */
import type { ReferralForm } from "../../../src/js/common/records/forms/ReferralForm";
import { jsonIn, type Upload } from "../../fields";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { inList } from "../services/ownLists";
import type { Services } from "../services/services";
import { freeName } from "../services/serviceTree";
import type { FormOwner } from "./FormOwner";
import { formIn } from "./formIn";
import { copyOf, exported, imported, stored } from "./storedForms";

/** Its id as a request brings it. */
export function formOf({ forms }: Pick<FormOwner, "forms">, id: string): ReferralForm {
  const [form] = inList(forms, id);
  if (!form) throw new Refusal(404, "There is no such form.");
  return form;
}

export function createForm(services: Services, owner: FormOwner, wanted: string): ReferralForm {
  return add(owner, { id: services.newId(), name: freeName(owner.forms, wanted), fields: [] });
}

export function importForm(services: Services, owner: FormOwner, wanted: string, file: Upload): ReferralForm {
  const name = freeName(owner.forms, wanted);
  // Editors put a mark at the start of a file, which is no part of its text.
  const text = new TextDecoder().decode(file.bytes);
  // The name comes last in the spread, so it wins over the one within the file.
  return add(owner, imported(services, { ...formIn(jsonIn(text)), name }));
}

/** Perhaps for its own owner: there the name is taken. */
export function copyForm(services: Services, owner: FormOwner, id: string, target: FormOwner): ReferralForm {
  const form = formOf(owner, id);
  const isFree = (name: string) => target.forms.every((each) => each.name.toLowerCase() !== name.toLowerCase());
  // One more candidate than the target has forms, so one of them is free. Where "Intake" and
  // "Intake (2)" are taken, the third candidate, "Intake (3)", is found.
  const names = [form.name, ...target.forms.map((_, index) => `${form.name} (${index + 2})`)];
  return add(target, { ...copyOf(services, form), name: names.find(isFree) ?? form.name });
}

function add(owner: FormOwner, form: ReferralForm): ReferralForm {
  owner.keep([...owner.forms, form]);
  return form;
}

export function saveForm(services: Services, owner: FormOwner, id: string, given: unknown): void {
  const former = formOf(owner, id);
  // Throws for what is no form, before anything is kept.
  const form = formIn(given);
  const name = freeName(owner.forms, form.name, former.id);
  const changed = stored(services, former.id, { ...form, name });
  // The changed form takes the former one's place and id, so the order of the list stays.
  owner.keep(owner.forms.map((each) => (each === former ? changed : each)));
}

export function deleteForm(owner: FormOwner, id: string): void {
  const form = formOf(owner, id);
  // Asked before the list is touched, so a refusal leaves everything as it was.
  if (owner.isUsing(form)) throw new Refusal(400, "The form is being used therefore it cannot be deleted");
  owner.keep(owner.forms.filter((each) => each !== form));
}

/** For whoever designs the forms of its owner, whom the request does not name. */
export function exportForm({ memberships, services }: State, person: Person, id: string): Upload {
  const designed = memberships.of(person).filter(({ rights }) => rights.canConfigureReferralForms);
  // A form of any other organisation gives the same 404 as one that doesn't exist.
  const form = formOf({ forms: designed.flatMap(({ organisation }) => organisation.forms ?? []) }, id);
  const text = JSON.stringify(exported(services, form), null, 2);
  return { name: `${form.name}.json`, type: "application/json", bytes: Buffer.from(text) };
}
