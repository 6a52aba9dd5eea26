/*
 * Serves the tables in which the members of a service find the cases they share, and changes the
 * appointment or the assignee of one case. TABS drives both ways of reading: one route for each
 * table and one that answers several tables at once, all through listIntermediateCases with a
 * filter that filterIn takes from the query.
 */
import type { FastifyInstance } from "fastify";
import type { IntermediateTabFilter } from "../../../src/js/common/records/cases/IntermediateCases";
import { toShownDate } from "../../../src/js/common/utils/times/dates";
import { jsonIn, texts } from "../../fields";
import { answersFor, readableCase } from "../../state/cases/caseAccess";
import { caseSteps } from "../../state/cases/caseSteps";
import { type IntermediateTab, listIntermediateCases } from "../../state/cases/intermediateCases";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/**
 * The keys are also parts of names in requests and answers: myCases reads myCasesFilter and fills
 * myCasesData.
 */
const TABS: Record<string, IntermediateTab> = { inbox: "inbox", myCases: "my", completedCases: "completed" };

/** How the members of a service that passes cases on share them out. */
export function intermediateCaseRoutes(app: FastifyInstance, state: State): void {
  for (const [name, tab] of Object.entries(TABS)) {
    const url = `/api/specialist/${name === "inbox" ? "inboxCases" : name}`;
    app.get(url, ({ session: { person }, query }) =>
      listIntermediateCases(state, person, tab, filterIn<Partial<IntermediateTabFilter>>(query)),
    );
  }

  app.get("/api/specialist/intermediateServiceData", ({ session: { person }, query }) => {
    const filters = filterIn<Record<string, Partial<IntermediateTabFilter> | null>>(query);
    return Object.fromEntries(
      Object.entries(TABS).map(([name, tab]) => {
        const filter = filters[`${name}Filter`];
        return [`${name}Data`, filter ? listIntermediateCases(state, person, tab, filter) : null];
      }),
    );
  });

  app.post("/specialistDashboard/updateConsultation/:id", ({ session: { person }, params, body }) => {
    const consultation = readableCase(state, person, texts(params, "id").id);
    const situation = { state, person, consultation };
    const { dateAppointment, assigneeId } = texts(body, "dateAppointment", "assigneeId");
    // An empty value means to clear the field, so whether it was sent has to be asked separately.
    const isGiven = (name: string) => Object.hasOwn(body as object, name);
    // As it is today: the case may have come before.
    if (!state.services.withId(consultation.choice?.service.id ?? "")?.intermediateServices?.length) {
      throw new Refusal(400, "This service answers its cases itself.");
    }
    if (isGiven("dateAppointment")) {
      // An empty text is allowed and takes the appointment away; 2030-02-30 is no day and is
      // refused.
      const isDay = !dateAppointment || toShownDate(dateAppointment) !== "";
      if (!isDay || !caseSteps.setAppointment(situation, dateAppointment)) throw new Refusal(400, "No day was set.");
    }
    if (isGiven("assigneeId")) {
      const assignee = state.people.list().find(({ id }) => String(id) === assigneeId);
      // Without a person, only an empty id passes, which gives the case back to everybody. An id
      // that belongs to nobody is refused rather than taken for that.
      const isMember = assignee ? answersFor(state, assignee, consultation.choice) : !assigneeId;
      if (!isMember || !caseSteps.assign(situation, assignee)) throw new Refusal(400, "Nobody was assigned.");
    }
    return { success: true };
  });
}

function filterIn<Filter extends object>(query: unknown): Filter {
  const filter = jsonIn(texts(query, "filter").filter);
  // The type of null is "object" too, hence the second condition.
  if (typeof filter !== "object" || !filter) throw new Refusal(400, "The request holds no filter.");
  return filter as Filter;
}
