import { choicesIn, texts } from "../fields";
import type { AuditFilter } from "../state/cases/auditTrail";

/** What a request for a trail, or for deleted cases, asks for. An empty text restricts nothing. */
export const trailFilterIn = (fields: unknown): AuditFilter => texts(fields, "from", "to", "searchKey");

/** The same for what people did anywhere. Without `userIds` it is everybody's. */
export function systemFilterIn(fields: unknown): AuditFilter & { userIds?: string[] } {
  const userIds = choicesIn(fields, "userIds");
  return { ...trailFilterIn(fields), ...(userIds.length > 0 && { userIds }) };
}
