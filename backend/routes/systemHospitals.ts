/*
 * Lists hospitals page by page, filtered by a keyword, and saves changes to one of them.
 */
import type { FastifyInstance } from "fastify";
import { texts } from "../fields";
import { describePage } from "../paging";
import { namesOfCcgs } from "../state/administration/ccgs";
import { describeHospital, findHospitals, HOSPITAL_FIELDS, saveHospital } from "../state/administration/hospitals";
import { demandPracticeAdministration } from "../state/administration/systemRights";
import type { State } from "../state/State";

/** Who administers all practices sees to the hospitals, too. */
export function systemHospitalRoutes(app: FastifyInstance, state: State): void {
  app.get("/api/admin/hospitals", ({ session, query }) => {
    // Its result is not used, so it has to throw to stop the request; nothing may be looked up
    // before it.
    demandPracticeAdministration(session.person);
    const hospitals = findHospitals(state, texts(query, "keyword").keyword);
    return {
      ...describePage(query, hospitals, (hospital) => describeHospital(state, hospital)),
      ccgs: namesOfCcgs(state),
    };
  });

  app.post("/api/admin/hospitals/:hospitalId/update", ({ session, params, body }) => {
    demandPracticeAdministration(session.person);
    const { hospitalId } = texts(params, "hospitalId");
    // Only the fields in `HOSPITAL_FIELDS` are taken from the body. The answer describes the
    // hospital that the save returned.
    return describeHospital(state, saveHospital(state, session.person, hospitalId, texts(body, ...HOSPITAL_FIELDS)));
  });
}
