import type { ReferralForm } from "../../src/js/common/records/forms/ReferralForm";
import { copyOf, stored } from "../state/forms/storedForms";
import type { Organisation } from "../state/people/organisations";
import type { State } from "../state/State";
import type { Service } from "../state/services/services";

/** Many organisations begin with the same forms, and each gets its own: only the first one's keep their ids. */
export function withOwnForms<Owner extends Service | Organisation>(state: State, template: Owner): Owner {
  const { organisations, services } = state;
  const others = [...organisations.practices(), ...services.list()].flatMap(({ forms = [] }) => forms);
  const given = new Set(others.map(({ id }) => id));
  // A form that is used in several places is one object there, also in the clone.
  const owner = structuredClone(template);
  const forms = new Set(formsIn(owner));
  for (const form of forms) {
    Object.assign(form, given.has(form.id) ? copyOf(services, form) : stored(services, form.id, form));
  }
  return { ...owner, forms: [...forms] };
}

function formsIn(value: unknown): ReferralForm[] {
  if (typeof value !== "object" || value === null) return [];
  return "fields" in value ? [value as ReferralForm] : Object.values(value).flatMap(formsIn);
}
