/*
 * Translates the requests of the rota and on-call pages into calls on the state: fields are read
 * as text, checked and converted here, and the work is left to the functions under state/services.
 * The person comes from the session and is passed along in each call that reads or changes a rota.
 * Malformed days and minutes are refused with 400 before the state is touched.
 */
import dayjs from "dayjs";
import type { FastifyInstance } from "fastify";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import { choicesIn, texts } from "../../fields";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { goFirstOnCall } from "../../state/services/firstOnCall";
import { pause, toggleOnCall } from "../../state/services/onCall";
import { addToRota, copyToAllServices, moveOnRota, removeFromRota } from "../../state/services/rotaPlanning";
import { describeHours, describeSlot, slotsBetween } from "../../state/services/rotaRecord";

/** When specialists are on duty, and whether they can be called. */
export function scheduleRoutes(app: FastifyInstance, state: State): void {
  app.get("/specialist/listSchedules", ({ session: { person, current }, query }) => {
    const { from, to } = texts(query, "from", "to");
    const service = state.services.withId(current.currentManagingServiceId ?? "");
    const slots = slotsBetween(state, person, dayIn(from), dayIn(to));
    return { schedule: slots.map((slot) => describeSlot(state, slot)), ...describeHours(service) };
  });

  /** Managers name the specialist. */
  app.post("/specialist/createSchedule", ({ session: { person }, body }) => {
    const wish = texts(body, "dateFrom", "dateTo", "timeFrom", "timeTo", "hospitalDepartmentId");
    const { specialistId } = texts(body, "specialistId");
    // Without a specialistId people plan their own rota. Both are passed on, since who asks and
    // whose rota it is can differ.
    const specialist = specialistId ? state.people.withId(Number(specialistId)) : person;
    if (!specialist) throw new Refusal(404, "There is no such specialist.");
    return addToRota(state, person, specialist, { ...wish, days: choicesIn(body, "days") });
  });

  app.post("/specialist/updateSchedule", ({ session: { person }, body }) => {
    const { id, startTime, endTime } = texts(body, "id", "startTime", "endTime");
    moveOnRota(state, person, Number(id), wholeNumber(startTime), wholeNumber(endTime));
    return { success: true };
  });

  app.post("/specialist/removeSchedule/:id", ({ session: { person }, params, body }) => {
    // A filled time field means this entry alone, anything else the series it belongs to; what the
    // time says is not read.
    const isAlone = texts(body, "time").time !== "";
    removeFromRota(state, person, Number(texts(params, "id").id), !isAlone);
    return { success: true };
  });

  app.post("/specialist/syncScheduleToAllService", ({ session: { person }, body }) => {
    copyToAllServices(state, person, Number(texts(body, "id").id));
    return { success: true };
  });

  app.post("/specialist/toggleOnline", ({ session: { person } }) => {
    toggleOnCall(state, person);
    return { success: true };
  });

  app.post("/specialist/pauseSchedule", ({ session: { person }, body }) => {
    const { minutes, departmentId, isLongPause } = texts(body, "minutes", "departmentId", "isLongPause");
    // Number("") would be 0, a service id like any other, so an empty field becomes undefined,
    // which stands for all services.
    const serviceId = departmentId ? Number(departmentId) : undefined;
    pause(state, person, wholeNumber(minutes), isLongPause === "true", serviceId);
    return { success: true };
  });

  app.post("/specialist/goFirstOnCall", ({ session: { person } }) => {
    goFirstOnCall(state, person);
    return { success: true };
  });
}

/** Of "YYYY-MM-DD-HHmm". */
function dayIn(text: string): string {
  // Drops the time of day: "2027-03-14-2359" becomes "2027-03-14". Parsing is strict, so that a
  // day such as 2027-02-30 is refused and does not roll over into March.
  const day = text.slice(0, ISO_DATE.length);
  if (!dayjs(day, ISO_DATE, true).isValid()) throw new Refusal(400, "This is no date.");
  return day;
}

/**
 * The pattern comes first because Number would turn "" into 0 and accept "-1" or "1.5". Up to 9999
 * passes, so this alone does not keep a value within the 1440 minutes of a day.
 */
function wholeNumber(text: string): number {
  if (!/^\d{1,4}$/.test(text)) throw new Refusal(400, "This is no number of minutes.");
  return Number(text);
}
