import type {
  ReportAddress,
  ReportDelivery,
  SummaryDecision,
} from "../../../../common/records/cases/ReportDestination";
import type { PdsPatient } from "../../../../common/records/patients/PdsPatient";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { ServiceOffer } from "../../../../common/records/services/ServiceOffer";
import { isSameId } from "../../../../common/reducers/caseRows";
import { shownAddress } from "../../../../common/utils/cases/shownAddress";
import type { Persistent } from "../../../../common/utils/store/persistent";

/** How a destination is offered: ticked or not at first, and whether that is up to the referrer. */
type Offer = { isTicked: boolean; isFixed: boolean };
export type Destinations<Value> = Partial<Record<SummaryDecision, Value>>;

/** The first one becomes the main address. */
const SENT_ORDER = ["PatientPractice", "SelectedPractice", "ReferrerMailbox", "ReferrerPractice"] as const;
const CONFIRMED_ORDER = ["ReferrerPractice", "PatientPractice", "SelectedPractice", "ReferrerMailbox"] as const;

type Setting = ReportDelivery["reportDeliverySetting"];

/** The practices that the referrer's own practice lets reports go to. */
export function offeredPractices(
  setting: Setting,
  { ReferrerPractice: ownInbox, PatientPractice: patientsInbox }: Destinations<string>,
): Destinations<Offer> {
  const isFree = setting === "PromptMailbox";
  const ifThere = (inbox?: string): Offer => ({ isTicked: Boolean(inbox), isFixed: !isFree || !inbox });
  const own = { ReferrerPractice: ifThere(ownInbox) };
  const patients = { PatientPractice: ifThere(patientsInbox) };
  switch (setting) {
    case "ThisPractice":
      return own;
    case "PatientPractice":
      return patientsInbox ? patients : { ...patients, SelectedPractice: { isTicked: true, isFixed: true } };
    case "PatientAndThisPractice":
    case "PromptMailbox":
      return { ...own, ...patients, SelectedPractice: { isTicked: false, isFixed: false } };
    default:
      return {};
  }
}

type Selection = { ticked: Destinations<boolean>; addresses: Destinations<string> };

function chosenIn(order: readonly SummaryDecision[], { ticked, addresses }: Selection): ReportAddress[] {
  return order.flatMap((decision) => {
    const email = ticked[decision] && addresses[decision];
    return email ? [{ decision, email }] : [];
  });
}

export const addressesToSend = (selection: Selection): ReportAddress[] => chosenIn(SENT_ORDER, selection);

/** A mailbox that is both the referrer's practice's and the patient's is named once. */
export function addressesToConfirm(selection: Selection): ReportAddress[] {
  const chosen = chosenIn(CONFIRMED_ORDER, selection);
  const own = chosen.find(({ decision }) => decision === "ReferrerPractice")?.email;
  return chosen.filter(({ decision, email }) => decision !== "PatientPractice" || email !== own);
}

/** The referrer's own mailbox does not make up for a practice. */
export function lacksPractice(setting: Setting, chosen: ReportAddress[]): boolean {
  const needsPractice = setting === "PromptMailbox" || setting === "PatientPractice";
  return needsPractice && chosen.every(({ decision }) => decision === "ReferrerMailbox");
}

type ServiceChoice = { pathwayId?: Id | null; triageHubId?: Id | null };

/** Where a service outside the system gets its requests; there is always a first address to fill in. */
export function requestAddresses(
  service: Pick<ServiceOffer, "externalEmailAddresses" | "pathways"> | undefined,
  ownAddress: string | undefined,
  { pathwayId, triageHubId }: ServiceChoice,
): string[] {
  const pathway = service?.pathways?.find(({ id }) => isSameId(id, pathwayId));
  const triageHub = pathway?.triageHubs?.find(({ id }) => isSameId(id, triageHubId));
  const further = [triageHub, pathway, service].find((node) => node?.externalEmailAddresses?.length);
  const all = [ownAddress ?? "", ...(further?.externalEmailAddresses ?? [])].filter(Boolean);
  return all.length > 0 ? all.map((address) => address.toLowerCase()) : [""];
}

/** An address often begins with the practice's name, which stands above it already. */
export function addressWithoutName(address = "", name = ""): string {
  const start = name ? address.indexOf(name) : -1;
  return start < 0 ? address : address.slice(start + name.length + 1);
}

/** For below the practice's name. Near it is where the patient lives. */
export function registeredPracticeAddress(patient: Persistent<PdsPatient>): string | undefined {
  const address = addressWithoutName(patient.get("registeredPracticeAddress"), patient.get("registeredPractice"));
  return shownAddress({ address, sensitive: patient.get("sensitive"), sensitiveCode: patient.get("sensitiveCode") });
}
