import dayjs from "dayjs";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { SHOWN_DATE } from "../../../common/utils/times/dates";
import { ukTime } from "../../../common/utils/times/ukTime";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";

/** A referrer can be called again as long as both remember the call. */
const MINUTES_TO_CALL_AGAIN = 60;

/** The referrer and the specialist talk, or are about to. */
export const isLive = ({ type, status }: CaseRecord): boolean =>
  (type === "CALL" || type === "VIDEO") && status === "ASSIGNED";

export const isTalkingAgain = ({ followupCallStatus }: CaseRecord): boolean => followupCallStatus === "CONNECTED";

/** The last call to the referrer is over, as far as there was more than one. */
export const isOver = ({ followupCallStatus, status }: CaseRecord): boolean =>
  (followupCallStatus || status) === "COMPLETED";

export function canCallAgain(call: CaseRecord): boolean {
  const { type, pinCall, callEndedDate } = call;
  if (type !== "CALL" || pinCall || isLive(call) || isTalkingAgain(call)) return false;
  const ended = readMoment(callEndedDate);
  return ended.isValid() && ended.isAfter(ukTime().subtract(MINUTES_TO_CALL_AGAIN, "minute"));
}

const MOMENT = /^(\d{2}\/\d{2}\/\d{4}) (\d{1,2}):(\d{2}) ?([ap]m)?$/i;

/** The half of the day is told also where the hours count to 24. */
function readMoment(text = ""): dayjs.Dayjs {
  const [, date, hours, minutes, half] = MOMENT.exec(text) ?? [];
  const hour = half ? (Number(hours) % 12) + (half.toLowerCase() === "pm" ? 12 : 0) : Number(hours);
  return dayjs(date, SHOWN_DATE, true).hour(hour).minute(Number(minutes));
}

/** While an outcome brings its own form, a change of the service's form means nothing to the report. */
export function isServiceFormUsed({ clarified, specialistOutcomes = [], draftSummary }: OpenCase): boolean {
  if (clarified || !specialistOutcomes.some(({ form }) => form)) return true;
  return Boolean(draftSummary?.outcome && !draftSummary.outcome.form);
}
