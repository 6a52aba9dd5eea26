/*
 * Compares two referral forms by what they ask. Each becomes immutable data, loses its own id and
 * name and the identity of its fields, and is then compared by value, order included.
 */
import { fromJS, type Map as ImmutableMap, is, List } from "immutable";
import type { ReferralForm } from "../../common/records/forms/ReferralForm";
import type { Persistent } from "../../common/utils/store/persistent";

type Form = ReferralForm | Persistent<ReferralForm>;
type Entry = ImmutableMap<string, unknown>;

const IDENTITY = ["id", "key", "dependentFieldId", "originalFieldId"];

/** Whether two forms ask the same, though one may be a copy of the other. */
export function isSameForm(one: Form, other: Form): boolean {
  return is(contentOf(one), contentOf(other));
}

function contentOf(form: Form): Entry {
  // A form without `fields` equals one with an empty list.
  const fields = (form: Entry) => (form.get("fields") ?? List()) as List<Entry>;
  const content = (fromJS(form) as Entry).deleteAll(["id", "name"]);
  return content.set("fields", fields(content).map(withoutIdentity));
}

function withoutIdentity(field: Entry): Entry {
  const content = field.deleteAll(IDENTITY);
  const dependentField = content.get("dependentField") as Entry | null | undefined;
  // Recursion ends at the first field without a dependent one. A null there is kept, so it differs
  // from a missing key.
  return dependentField ? content.set("dependentField", withoutIdentity(dependentField)) : content;
}
