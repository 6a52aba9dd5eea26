/*
 * Lets the managers of a service count and list the patients referred to it, and move a patient on
 * to another status. Each route begins with managingIn, which demands canManagePatientFlow and
 * yields the service on which the rest works. The two reading routes share filterIn, so the counts
 * and the lists understand a query in the same way.
 */
import dayjs from "dayjs";
import type { FastifyInstance } from "fastify";
import type { OutcomeCaseEntry, OutcomeCount } from "../../../src/js/common/records/cases/PatientFlow";
import { SHOWN_DATE } from "../../../src/js/common/utils/times/dates";
import { texts } from "../../fields";
import { pageIn } from "../../paging";
import { existingCase } from "../../state/cases/caseAccess";
import { caseSteps } from "../../state/cases/caseSteps";
import { countPatients, describeReferred, listPatients, type PatientFilter } from "../../state/cases/referredPatients";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { managingIn, SERVICE_PATH } from "../services/managedServices";

/** How a service's managers follow the patients who were referred to it, from their arrival until they leave. */
export function referredPatientRoutes(app: FastifyInstance, state: State): void {
  app.get(`${SERVICE_PATH}/outcomes`, (request): OutcomeCount[] => {
    const { service } = managingIn(state, request, "canManagePatientFlow");
    return countPatients(state, service, filterIn(request.query));
  });

  app.get(`${SERVICE_PATH}/outcomes/cases`, (request): OutcomeCaseEntry[] => {
    const { query } = request;
    const { manager, service } = managingIn(state, request, "canManagePatientFlow");
    // The page is cut from the rows before they are described, so the work of describing is done
    // for the rows of that page alone.
    const rows = listPatients(state, service, filterIn(query), texts(query, "outcome").outcome);
    return pageIn(query)(rows).map((row) => describeReferred(state, manager, row));
  });

  app.post(`${SERVICE_PATH}/consultations/:id/status`, (request) => {
    const { manager: person, service } = managingIn(state, request, "canManagePatientFlow");
    const consultation = existingCase(state, texts(request.params, "id").id);
    const { status } = texts(request.body, "status");
    // The step itself decides whether the new status may follow the present one. A falsy result
    // means that it may not, and becomes a refusal with status 400.
    if (!caseSteps.changePatientStatus({ state, person, consultation }, service, status)) {
      throw new Refusal(400, "This does not follow the patient's present status.");
    }
    return { success: true };
  });
}

/**
 * Without statuses the filter holds undefined, not a list: splitting an empty text would give a
 * list with one empty status in it.
 */
function filterIn(query: unknown): PatientFilter {
  const { from, to, statuses } = texts(query, "from", "to", "statuses");
  return { from: dayIn(from), to: dayIn(to), statuses: statuses ? statuses.split(",") : undefined };
}

/**
 * Reads year, month and day written without separators, so 20260305 is 5 March 2026, and writes
 * the day in the form of SHOWN_DATE.
 */
const dayIn = (text: string) => dayjs(text, "YYYYMMDD", true).format(SHOWN_DATE);
