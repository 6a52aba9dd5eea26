import type { ReferralForm } from "../records/forms/ReferralForm";
import { type FormOwner, ownerAddress } from "../utils/cases/formOwner";
import { http } from "../utils/server/http";

/** The forms of a service or practice as they are by now, whatever the page shows. Both come with them. */
export async function latestForms(owner: FormOwner): Promise<ReferralForm[]> {
  type Owner = { forms?: ReferralForm[] };
  const query = owner.entityType === "service" ? { ignoreMetadata: true } : undefined;
  const answer = await http.get<Owner & { department?: Owner }>(ownerAddress(owner), query);
  return (answer.department ?? answer).forms ?? [];
}
