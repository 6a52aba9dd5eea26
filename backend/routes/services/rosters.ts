/*
 * Puts a service's roster behind HTTP: showing it, following and unfollowing rotas, reading an
 * uploaded sheet and importing a schedule. Routes under SERVICE_PATH first get from managingIn
 * what the request may work with, asking for "canWrite" wherever rotas are followed or a sheet is
 * read. The import has an address outside SERVICE_PATH and passes the session's person on with the
 * body.
 */
import type { FastifyInstance } from "fastify";
import { isUpload, textList, texts } from "../../fields";
import { day, optional, recordOf } from "../../readers";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { followRotas, unfollowRota } from "../../state/services/followedRotas";
import { importRoster } from "../../state/services/rosterImport";
import { describeRoster } from "../../state/services/rosterRecord";
import { readRosterSheet } from "../../state/services/rosterSheet";
import { MAX_FORM_BYTES } from "../../uploads";
import { managingIn, SERVICE_PATH } from "./managedServices";

const dayInPath = day("DD-MM-YYYY");
const daysIn = recordOf({ start: dayInPath, end: dayInPath, selected: optional(dayInPath) });

/** Who is on duty at a service, and the sheets that tell it. */
export function rosterRoutes(app: FastifyInstance, state: State): void {
  app.get(`${SERVICE_PATH}/rosters/:start/:end/:selected?`, (request) => {
    const managing = managingIn(state, request, "canRead", "isSpecialist");
    const { start, end, selected } = daysIn(request.params);
    // The comparison needs days that sort by date. A selected day outside the range becomes a
    // second range of one day: 1 to 7 March with the 10th selected gives 1–7 and 10–10, with the
    // 3rd only 1–7.
    const isApart = selected !== null && (selected < start || selected > end);
    return describeRoster(managing, [[start, end], ...(isApart ? [[selected, selected] as const] : [])], selected);
  });

  app.post(`${SERVICE_PATH}/rosters/follows`, (request) => {
    followRotas(managingIn(state, request, "canWrite"), textList(request.body, "specialistIds"));
    return { success: true };
  });

  app.delete(`${SERVICE_PATH}/rosters/follows`, (request) => {
    unfollowRota(managingIn(state, request, "canWrite"), texts(request.query, "id").id);
    return { success: true };
  });

  app.post(`${SERVICE_PATH}/rosters/excel`, (request) => {
    const managing = managingIn(state, request, "canWrite");
    // Object() turns a missing body into an empty object, so that such a request ends in the
    // refusal below and not in a TypeError.
    const { file } = Object(request.body);
    if (!isUpload(file)) throw new Refusal(400, "The request holds no file.");
    return readRosterSheet(managing, file);
  });

  // A large department's year.
  app.post("/specialist/createBulkSchedule", { bodyLimit: MAX_FORM_BYTES }, ({ session: { person }, body }) =>
    importRoster(state, person, body),
  );
}
