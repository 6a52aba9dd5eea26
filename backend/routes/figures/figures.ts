/*
 * Answers five requests for figures, three about a service and two about a practice. Each route
 * first finds the organisation and asks for the "canReport" right, then reads the period and the
 * chosen people from the body, and leaves the counting to the state modules. The two paths under
 * /api/admin/statistics take ISO dates; the others take dates as they are shown, which is
 * periodIn's default.
 */
import type { FastifyInstance } from "fastify";
import type {
  OutcomeFlowResult,
  PracticeAnalyticsResult,
  ServiceAnalyticsResult,
} from "../../../src/js/common/records/figures/AnalyticsResult";
import type {
  PracticeReferrerStatistics,
  ServiceReferrerStatistics,
} from "../../../src/js/common/records/figures/ReferrerStatistics";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import { type Chosen, countedCases } from "../../state/figures/countedCases";
import { outcomeFlow } from "../../state/figures/outcomeFlow";
import { practiceFigures } from "../../state/figures/practiceFigures";
import { referralsFrom, referralsTo } from "../../state/figures/referrals";
import { serviceFigures } from "../../state/figures/serviceFigures";
import { serviceKey } from "../../state/people/organisations";
import type { State } from "../../state/State";
import { locate } from "../geocoding";
import { managedPracticeIn, PRACTICE_PATH } from "../practices/practices";
import { managingIn, SERVICE_PATH } from "../services/managedServices";
import { peopleIn, periodIn, trainingIn } from "./reportFilter";

/** What managers see of how their service or practice does. */
export function figureRoutes(app: FastifyInstance, state: State): void {
  app.post("/api/admin/statistics/departments/:serviceId", (request): ServiceAnalyticsResult => {
    const { service } = managingIn(state, request, "canReport");
    return serviceFigures(state, service, periodIn(request.body, ISO_DATE), chosenIn(request.body, "specialistIds"));
  });

  app.post(`${SERVICE_PATH}/outcomes/statistics`, (request): OutcomeFlowResult => {
    const { service } = managingIn(state, request, "canReport");
    return outcomeFlow(state, service, periodIn(request.body), chosenIn(request.body, "specialistIds"));
  });

  app.post(`${SERVICE_PATH}/referrer/statistics`, (request): ServiceReferrerStatistics => {
    const { service } = managingIn(state, request, "canReport");
    // The cases are narrowed to the chosen people and kind of training first; the period is
    // applied by referralsTo, which is also handed locate for finding places.
    const cases = countedCases(state, serviceKey(service), chosenIn(request.body, "specialistIds"));
    return referralsTo(state, service, periodIn(request.body), cases, locate);
  });

  app.post("/api/admin/statistics/practices/:practiceId", (request): PracticeAnalyticsResult => {
    const practice = managedPracticeIn(state, request, "canReport");
    return practiceFigures(state, practice, periodIn(request.body, ISO_DATE), chosenIn(request.body, "doctorIds"));
  });

  app.post(`${PRACTICE_PATH}/referrer/statistics`, (request): PracticeReferrerStatistics => {
    const practice = managedPracticeIn(state, request, "canReport");
    const cases = countedCases(state, practice, chosenIn(request.body, "doctorIds"));
    return referralsFrom(state, periodIn(request.body), cases, locate);
  });
}

/**
 * The field's name differs by side, specialistIds or doctorIds. If it is missing the set is empty
 * and means nobody, while a blank training gives null, which is neither of the two choices.
 */
const chosenIn = (fields: unknown, name: Parameters<typeof peopleIn>[1]): Chosen => ({
  training: trainingIn(fields),
  people: peopleIn(fields, name),
});
