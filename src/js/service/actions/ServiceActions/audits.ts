import { SimpleAction } from "../../../common/utils/buildActions";

/** Who did what in the service. */
export const auditHandlers = {
  FetchServiceAuditTrail: SimpleAction<{ offset: number }>(),
};
