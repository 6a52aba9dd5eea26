import type { Id } from "../people/UserRecord";
import type { PathwayRecord, ServiceRecord, TriageHubRecord } from "./ServiceRecord";

/** What a referrer gets to know of any node of the service tree. */
type OfferedKey =
  | "id"
  | "name"
  | "description"
  | "supportsCall"
  | "supportsVideo"
  | "supportsCallBack"
  | "supportsMail"
  | "supportsBooking"
  | "supportsVideoBooking"
  | "supportsChat"
  | "promptForReasonOfCall"
  | "minimumAttachments"
  | "attachmentPrompt"
  | "imageClassifications"
  | "outcomes"
  | "externalEmailAddresses"
  | "inputForm"
  | "prescreenForm";

type Offered = {
  picture?: { id: Id } | null;
  /** It tells where to turn instead of offering a way of contact. */
  enableSignposting?: boolean;
  hasPrescreenForm?: boolean;
};

export type TriageHubOffer = Offered & Pick<TriageHubRecord, OfferedKey | "urgent" | "roles">;

export type PathwayOffer = Offered &
  Pick<
    PathwayRecord,
    OfferedKey | "urgent" | "promptForSelectionReason" | "promptForSelectionReasonText" | "map" | "hotspots"
  > & {
    triageHubs?: TriageHubOffer[] | null;
  };

/** A service as a referrer gets to choose it. */
export type ServiceOffer = Offered &
  Pick<
    ServiceRecord,
    | OfferedKey
    | "hospitalName"
    | "workingDays"
    | "workingHours"
    | "dayWorkingHours"
    | "workingHourFromMins"
    | "workingHourToMins"
    | "nonWorkingDays"
    | "openByDefault"
    | "allowAssistant"
    | "dEvedudeResponseTime"
    | "dEvedudeResponseTimeDescription"
    | "intermediateServices"
  > & {
    isExternalHospital?: boolean;
    externalHospitalEmail?: string;
    externalHospitalDescription?: string;
    /** Its place among the services of its provider. */
    ccgSort?: number;
    pathways?: PathwayOffer[] | null;
  };
