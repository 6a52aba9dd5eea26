import { texts } from "../fields";
import type { AuditFilter } from "../state/cases/auditTrail";

/** What a request for a trail, or for deleted cases, asks for. An empty text restricts nothing. */
export const trailFilterIn = (fields: unknown): AuditFilter => texts(fields, "from", "to", "searchKey");
