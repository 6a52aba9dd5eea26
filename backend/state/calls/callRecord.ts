/*
 * Gathers the part of a case record that concerns its calls, from the case itself, the telephone,
 * the specialists on call and what the service offers now. Nothing is stored: the figures are
 * worked out anew at each reading, so the number of specialists follows whoever is on call at that
 * time.
 */
import dayjs from "dayjs";
import type { CallRecord, CaseRecord } from "../../../src/js/common/records/cases/CaseRecord";
import type { Case } from "../cases/Case";
import type { State } from "../State";
import { availabilityOf } from "../services/consultationAvailability";
import { specialistsOnCall } from "../services/onCall";
import type { Ring } from "./Ring";

/** What a case says of its calls. */
export function describeCall(state: State, consultation: Case): Partial<CaseRecord> {
  const { type, choice, status, callback, requester, callbackNumber, calls } = consultation;
  const ended = calls.talks.at(-1)?.ended.at;
  // Past this line the choice is known to exist, which the look-ups of availability and
  // specialists below rely on.
  if (!choice || (type !== "CALL" && type !== "VIDEO")) return {};
  // Whether to try again is no question once people have talked, and a booked call is made from the list of bookings.
  const offers = consultation.isPast || consultation.booked ? undefined : availabilityOf(state, requester, choice);
  // For past or booked cases both supports fields stay undefined, which is different from false.
  // The number to call back falls through empty strings as well: with no callbackNumber it is the
  // requester's own, and with neither it is undefined.
  return {
    ...(type === "VIDEO" && { videocall: true, videocallId: status === "ASSIGNED" ? consultation.id : undefined }),
    inboundPhoneNumber: state.telephone.dialInNumber,
    numberOfSpecialists: specialistsOnCall(state, choice).length,
    supportsCall: offers?.callAvailable,
    supportsCallback: offers?.callbackAvailable,
    callbackPhoneNumber: (callback && (callbackNumber || requester.phoneNumber)) || undefined,
    callbackAnswered: callback && (status === "ASSIGNED" || status === "COMPLETED"),
    followupCallStatus: calls.followUp?.status,
    pinCall: calls.isPinCall,
    callEndedDate: ended ? dayjs(ended).format("DD/MM/YYYY HH:mm a") : undefined,
    // The referrer's page counts the minutes of a call-back from here.
    calledDateTime: consultation.isToBeDialled ? calls.ring?.waitsSince : calls.ring?.begun.at,
    callRecords: calls.rings.flatMap(describeRing),
  };
}

function describeRing({ attempts, ended }: Ring): CallRecord[] {
  // An attempt that has no outcome yet reads as Unanswered here, whereas describeCallTrail leaves
  // it out. The attempts of an ended ring share its end as their last change.
  return attempts.map(({ since, outcome = "Unanswered", person, isBatonPhone }) => ({
    dateCreated: since,
    lastModified: ended?.at ?? since,
    batonPhoneCall: isBatonPhone,
    outcome,
    user: person && { id: person.id, name: person.fullname, introduction: person.profile.introduction ?? undefined },
  }));
}
