/*
 * Works out where a case and its report were sent, and what is known of each delivery.
 * `deliveryRows` collects one address for each destination, from the main e-mail and the summary
 * decisions, lays them out in the order of `EMAIL_TABLE_ITEMS`, and appends the remaining e-mails
 * as copies. Records are read through `fieldsOf`, so persisted and plain ones both work. Delivery
 * is told only for the main address and for "ADDITIONAL" entries.
 */
import type { CaseListEntry, ExternalEmailEntry } from "../../../records/cases/CaseRecord";
import type { SummaryDecision } from "../../../records/cases/ReportDestination";
import { fieldsOf, type Held } from "../../../utils/store/fieldsOf";

/** "MainEmail" is the service; the others are places where a report goes. */
type DestinationKey = "MainEmail" | SummaryDecision;

/** The places in the order of the tables. */
export const EMAIL_TABLE_ITEMS: { label: string; key: DestinationKey }[] = [
  { label: "Specialist service receiving referral", key: "MainEmail" },
  { label: "Requesting organisation receiving reply from specialist service", key: "ReferrerPractice" },
  { label: "Patient's registered GP practice receiving a copy of referral and reply", key: "PatientPractice" },
  { label: "Another Practice receiving a copy", key: "SelectedPractice" },
  { label: "Requester’s email receiving a copy", key: "ReferrerMailbox" },
];

export type DeliveredStatus = "Yes" | "No" | "Pending";
type Delivery = Pick<ExternalEmailEntry, "email" | "type" | "status" | "success">;

/** An address that a case or its report was sent to. */
export type DeliveryRow = {
  label: string;
  /**
   * Missing when nothing was sent to this destination; the row is listed all the same.
   */
  email?: string;
  isTracked: boolean;
  delivered?: DeliveredStatus;
  /** A tracked copy, which only the whole table lists. */
  isAdditional?: boolean;
};

export const getEmailLabel = (key: DestinationKey): string =>
  EMAIL_TABLE_ITEMS.find((item) => item.key === key)?.label ?? "";

/**
 * A status outweighs `success`: "Undelivered" with `success: true` is still "No", and a status
 * other than the two named here is "Pending". Without a status `success` decides, so an entry with
 * neither field is "No".
 */
export function getDeliveredStatus({ status, success }: Pick<Delivery, "status" | "success">): DeliveredStatus {
  if (!status) return success ? "Yes" : "No";
  if (status === "Delivered") return "Yes";
  return status === "Undelivered" ? "No" : "Pending";
}

/** The addresses for the report, by what they stand for. */
export function getSummaryDecisions(call: Held<CaseListEntry>): Map<DestinationKey, string> {
  const { summaryDecision, summaryMailbox, optionalSummaryDecisions } = fieldsOf<CaseListEntry>(call);
  const addresses = new Map<DestinationKey, string>();
  // A decision without an address, or an address without a decision, is left out.
  if (summaryDecision && summaryMailbox) addresses.set(summaryDecision, summaryMailbox);
  for (const further of optionalSummaryDecisions ?? []) {
    const { decision, email } = fieldsOf(further);
    // A later entry replaces an earlier one for the same destination, even the one set from
    // `summaryMailbox`.
    if (decision && email) addresses.set(fieldsOf(decision).name, email);
  }
  return addresses;
}

/** The service's own address comes once; whatever else is marked as such was copied. */
export const mainDelivery = (emails: Iterable<Held<ExternalEmailEntry>>): Delivery | undefined =>
  [...emails].map(fieldsOf<ExternalEmailEntry>).find(({ type }) => type === "TO");

export function deliveryRows(call: Held<CaseListEntry>): DeliveryRow[] {
  // Gone through twice, for the main address and for the copies, hence an array.
  const emails = [...(fieldsOf<CaseListEntry>(call).externalHospitalEmails ?? [])];
  const main = mainDelivery(emails);
  const addresses = getSummaryDecisions(call);
  // Has to happen before `listed` is built: the main entry is among `emails` too and would
  // otherwise be listed again as a copy.
  if (main) addresses.set("MainEmail", main.email);

  const destinations = EMAIL_TABLE_ITEMS.map(({ label, key }): DeliveryRow => {
    const isTracked = key === "MainEmail";
    return {
      label,
      email: addresses.get(key),
      isTracked,
      delivered: isTracked && main ? getDeliveredStatus(main) : undefined,
    };
  });
  // The addresses that have a row already. The comparison is exact, so a different spelling counts
  // as another address.
  const listed = new Set(addresses.values());
  const copies = emails.map(fieldsOf<ExternalEmailEntry>).flatMap((entry): DeliveryRow[] => {
    const isAdditional = entry.type === "ADDITIONAL";
    // An "ADDITIONAL" entry is kept even if its address is listed, because it has a delivery of
    // its own to tell.
    if (!isAdditional && listed.has(entry.email)) return [];
    const delivered = isAdditional ? getDeliveredStatus(entry) : undefined;
    return [
      { label: "Referral copied to this email", email: entry.email, isTracked: isAdditional, delivered, isAdditional },
    ];
  });
  return [...destinations, ...copies];
}
