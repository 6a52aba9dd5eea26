/*
 * Lets whoever administers practices search the hospitals and change one of them. Both routes
 * check that right before they look at the state. An update compares the request with the hospital
 * as it is stored, saves, and answers with the same kind of description that the list has.
 */
import type { FastifyInstance, FastifyReply } from "fastify";
import type { HospitalRecord } from "../../../src/js/common/records/administration/HospitalRecord";
import { texts } from "../../fields";
import { describePage } from "../../paging";
import { isOutdated } from "../../recordVersion";
import { namesOfCcgs } from "../../state/administration/ccgs";
import {
  describeHospital,
  findHospitals,
  HOSPITAL_FIELDS,
  hospitalWithId,
  saveHospital,
} from "../../state/administration/hospitals";
import { demandPracticeAdministration } from "../../state/administration/systemRights";
import type { State } from "../../state/State";

/** Who administers all practices sees to the hospitals, too. */
export function systemHospitalRoutes(app: FastifyInstance, state: State): void {
  app.get("/api/admin/hospitals", ({ session, query }) => {
    demandPracticeAdministration(session.person);
    const hospitals = findHospitals(state, texts(query, "keyword").keyword);
    return {
      ...describePage(query, hospitals, (hospital) => describeHospital(state, hospital)),
      ccgs: namesOfCcgs(state),
    };
  });

  app.post("/api/admin/hospitals/:hospitalId/update", (request, reply): FastifyReply | HospitalRecord => {
    const { person } = request.session;
    demandPracticeAdministration(person);
    const hospital = hospitalWithId(state, texts(request.params, "hospitalId").hospitalId);
    const stored = describeHospital(state, hospital);
    // The 412 carries the hospital as it is stored now, so the page can show what another save has
    // left. Nothing has been written by then.
    if (isOutdated(request, stored)) return reply.code(412).send(stored);
    saveHospital(state, person, hospital, texts(request.body, ...HOSPITAL_FIELDS));
    return describeHospital(state, hospital);
  });
}
