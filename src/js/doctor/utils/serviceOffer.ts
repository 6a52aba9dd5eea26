import type { PathwayOffer, ServiceOffer, TriageHubOffer } from "../../common/records/services/ServiceOffer";
import { dateAndMinute, getWorkingTime, hasSignposting, isWorkingTime } from "../../common/utils/times/workingTime";

/** A service, one of its pathways or one of their triage hubs. */
export type OfferNode = ServiceOffer | PathwayOffer | TriageHubOffer;

const DIRECT_CONTACTS = [
  "supportsBooking",
  "supportsCall",
  "supportsCallBack",
  "supportsChat",
  "supportsVideo",
  "supportsVideoBooking",
] as const;

/** By its own settings: a person to talk to, now or at a booked time. */
export const supportsDirectContact = (node: OfferNode): boolean => DIRECT_CONTACTS.some((contact) => node[contact]);

const withDescendants = (service: ServiceOffer): OfferNode[] => {
  const pathways = service.pathways ?? [];
  return [service, ...pathways, ...pathways.flatMap(({ triageHubs }) => triageHubs ?? [])];
};

export const showWorkingHours = (service: ServiceOffer): boolean =>
  withDescendants(service).some(supportsDirectContact);

export const hasDEvedude = (service: ServiceOffer): boolean =>
  withDescendants(service).some(({ supportsMail }) => supportsMail);

/** Cases are written to what can be chosen in the end: not to a pathway that has triage hubs. */
export function canUseDEvedude({ pathways, supportsMail }: ServiceOffer): boolean {
  if (!pathways?.length) return Boolean(supportsMail);
  return pathways.some((pathway) => {
    const choices = pathway.triageHubs?.length ? pathway.triageHubs : [pathway];
    return choices.some((choice) => choice.supportsMail);
  });
}

/** Assistants write for their clinicians, where the service accepts that; they never call. */
export const isUsableBy = (service: ServiceOffer, isAssistant: boolean): boolean =>
  !isAssistant || (canUseDEvedude(service) && Boolean(service.allowAssistant));

export function isAtWork(service: ServiceOffer, moment?: Date): boolean {
  return minutesLeft(service, moment) > 0;
}

function minutesLeft(service: ServiceOffer, moment?: Date): number {
  const { date, minute } = dateAndMinute(moment);
  const slot = isWorkingTime(service, null, date, minute);
  return slot ? slot.get("workingHourToMins") - minute : 0;
}

const CLOSING_SOON = 30;

/** Whether a case can be started now, in whatever way; a service that is at work may still be "Closed" to calls. */
export function openStatus(service: ServiceOffer, moment?: Date): "Open" | "Closing soon" | "Closed" {
  const left = minutesLeft(service, moment);
  if (left > 0) return left <= CLOSING_SOON ? "Closing soon" : "Open";
  return hasSignposting(service) || hasDEvedude(service) ? "Open" : "Closed";
}

export const isOpenForCases = (service: ServiceOffer, moment?: Date): boolean =>
  openStatus(service, moment) !== "Closed";

const USUAL_RESPONSE_TIME = 72;

/** How long an answer takes, of hours. */
export function responseTime(hours: number | null | undefined): string {
  const limit = hours || USUAL_RESPONSE_TIME;
  if (limit < 24) return `${limit} hours`;
  return limit === 24 ? "a day" : `${Math.ceil(limit / 24)} days`;
}

export type ContactLine = {
  kind: "redirecting" | "calls" | "email" | "dEvedude" | "signpost";
  label: string;
  text?: string;
};

/** How the service can be reached today, in the words of every list of services. */
export function contactLines(service: ServiceOffer, moment?: Date): ContactLine[] {
  if (service.intermediateServices?.length) {
    const text = "Cases sent here will be forwarded onto other departments";
    return [{ kind: "redirecting", label: "Redirecting: ", text }];
  }
  const lines: ContactLine[] = [];
  if (showWorkingHours(service)) {
    const hours = getWorkingTime(service, null, dateAndMinute(moment).date);
    const text = isAtWork(service, moment) ? hours : `Currently closed. ${hours}`;
    lines.push({ kind: "calls", label: "Calls: ", text });
  }
  if (hasDEvedude(service)) {
    const { dEvedudeResponseTime: hours, dEvedudeResponseTimeDescription: description } = service;
    const text = description || `Available, responded to within ${responseTime(hours)}`;
    lines.push(
      service.isExternalHospital ? { kind: "email", label: "Email" } : { kind: "dEvedude", label: "dEvedude: ", text },
    );
  }
  if (hasSignposting(service)) lines.push({ kind: "signpost", label: "Signpost" });
  return lines;
}
