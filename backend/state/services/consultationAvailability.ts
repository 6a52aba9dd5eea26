/*
 * Works out which ways of contact a choice offers a referrer right now, and the hours to show
 * beside them. Three things are combined: what the settings allow, whether any role that serves
 * the choice is within its hours, and whether somebody other than the referrer is on call. Written
 * requests depend on the settings alone, calls and video on all three.
 */
import { List } from "immutable";
import type { ConsultationAvailability } from "../../../src/js/common/records/cases/ConsultationAvailability";
import type { RoleWorkingHoursEntry } from "../../../src/js/common/records/services/WorkingTime";
import {
  dateAndMinute,
  getWorkingDayTimes,
  isNonWorkingDay,
  isWorkingTime,
} from "../../../src/js/common/utils/times/workingTime";
import { CALLBACK_WAIT } from "../calls/Ring";
import type { Person } from "../people/people";
import type { State } from "../State";
import { type Choice, contactOptions, signpostingOf, staffOf } from "./choice";
import { specialistsOnCall } from "./onCall";

const MINUTE = 60_000;

/** Known only with the specialists' free times. */
const NOTHING_TO_BOOK = { chatAvailable: false, bookingAvailable: false, videoBookingAvailable: false };

/** What the choice offers this referrer at this moment. */
export function availabilityOf(state: State, requester: Person, choice: Choice): ConsultationAvailability {
  const options = contactOptions(state, choice);
  const signposting = signpostingOf(state, choice);
  const { date, minute } = dateAndMinute();
  // Roles with today off drop out first, so they neither open the choice nor widen the hours
  // shown.
  const staffHours = hoursOfStaff(choice).filter((each) => !isNonWorkingDay(each?.nonWorkingDays, date));
  // One role at work is enough to be open.
  const isOpen = staffHours.some((each) => isWorkingTime(choice.service, each, date, minute) !== undefined);
  // Only the earliest start and the latest end are shown: 540–720 and 780–1020 become 540–1020,
  // without the gap. With no slots today both are undefined.
  const hours = List(staffHours).flatMap((each) => getWorkingDayTimes(choice.service, each, date));
  const isAnswered = isOpen && isAnybodyOnCall(state, requester, choice);
  return {
    callAvailable: isAnswered && options.supportsCall,
    callbackAvailable: isOpen && options.supportsCallBack && (isAnswered || isAnybodySoon(state, requester, choice)),
    textAvailable: options.supportsMail,
    videoAvailable: isAnswered && options.supportsVideo,
    ...NOTHING_TO_BOOK,
    workingHourFromMins: hours.map((slot) => slot.get("workingHourFromMins")).min(),
    workingHourToMins: hours.map((slot) => slot.get("workingHourToMins")).max(),
    enableSignposting: signposting !== null,
    signposting,
  };
}

/** Nobody rings themselves. */
function isAnybodyOnCall(state: State, requester: Person, choice: Choice, inMinutes = 0): boolean {
  const onCall = specialistsOnCall(state, choice, Date.now() + inMinutes * MINUTE);
  return onCall.some(({ id }) => id !== requester.id);
}

/** As long as a call-back waits for them. */
function isAnybodySoon(state: State, requester: Person, choice: Choice): boolean {
  // Counts from 1, as the present moment was already tried: a wait of 3 gives 1, 2 and 3. A
  // call-back can thus be offered shortly before somebody's duty begins.
  const minutes = Array.from({ length: CALLBACK_WAIT }, (_, minute) => minute + 1);
  return minutes.some((minute) => isAnybodyOnCall(state, requester, choice, minute));
}

/** One entry for each role that serves the choice: its own hours, or none where the service's hold. */
function hoursOfStaff(choice: Choice): (RoleWorkingHoursEntry | undefined)[] {
  const roles = staffOf(choice);
  // The single undefined entry stands for the service's own hours. An empty list would leave
  // nothing to test, and a choice without roles would never be open.
  if (roles.length === 0) return [undefined];
  return roles.map((id) => choice.service.roleWorkingHours?.find(({ role }) => role.id === id));
}
