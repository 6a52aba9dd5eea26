/*
 * Serves the figures of an organisation and the cases behind them: counts by person, the cases of
 * one count, a table by state and the call history of a case as a PDF. addSide registers the same
 * four routes for each reporting side, which supplies the addresses, the field that names people
 * and the way to find the organisation. Each handler finds the organisation from its request and
 * passes it to the shared state functions, which select the cases.
 */
import type { FastifyInstance, FastifyReply } from "fastify";
import type { AnalyticsCasePage } from "../../../src/js/common/records/figures/AnalyticsCases";
import type { CaseStatisticsRow, StatusCasePage } from "../../../src/js/common/records/figures/CaseStatistics";
import { texts } from "../../fields";
import { describePage } from "../../paging";
import { callHistory } from "../../state/calls/callHistory";
import { casesByState } from "../../state/cases/caseTable";
import { describeForSpecialists } from "../../state/cases/specialistRecord";
import { countStatuses, isStatusFilter, listStatus } from "../../state/cases/statusCases";
import { describeAnalyticsRow } from "../../state/figures/analyticsRow";
import { callsBeforeWriting } from "../../state/figures/callsBeforeWriting";
import { countedCases } from "../../state/figures/countedCases";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendFile } from "../../uploads";
import { caseStateIn, periodIn, tableQueryIn, trainingIn } from "./reportFilter";
import { type ReportingSide, reportingSides } from "./reportingSides";

/** The cases behind a service's and a practice's figures. */
export function caseStatisticsRoutes(app: FastifyInstance, state: State): void {
  for (const side of reportingSides(state)) addSide(side);

  function addSide({ path, people, peopleField, organisationIn }: ReportingSide): void {
    app.get(`${path}/cases/statistics`, (request): CaseStatisticsRow[] => {
      const { query } = request;
      return countStatuses(state, organisationIn(request), { period: periodIn(query), training: trainingIn(query) });
    });

    app.get(`${path}/${people}/:personId/cases/:from/:to/:filter`, (request): StatusCasePage => {
      const { params, query, session } = request;
      const organisation = organisationIn(request);
      const { personId, filter } = texts(params, "personId", "filter");
      if (!isStatusFilter(filter)) throw new Refusal(400, "The cases can't be listed like this.");
      // Cases without a person are asked for under null, which reaches the address as the text
      // "null"; "12" becomes 12.
      const doctorId = personId === "null" ? null : Number(personId);
      // Dates stand in the path here, so they are written with dashes, as 05-03-2026, since a
      // slash would end the segment.
      const asked = { period: periodIn(params, "DD-MM-YYYY"), training: trainingIn(query) };
      const cases = listStatus(state, organisation, asked, { filter, doctorId });
      const page = describePage(query, cases, ({ consultation }) =>
        describeForSpecialists(state, session.person, consultation),
      );
      return { ...page, filter, doctorId };
    });

    app.post(`${path}/cases`, (request): AnalyticsCasePage => {
      const { body, session } = request;
      const cases = casesByState(state, organisationIn(request), tableQueryIn(body, peopleField));
      const { assigned, unassigned, cancelled } = cases;
      // The page holds the one state asked for, but the counts cover the three, whichever is
      // shown.
      return {
        ...describePage(body, cases[caseStateIn(body)], (each) => describeAnalyticsRow(state, session.person, each)),
        assignedCount: assigned.length,
        unassignedCount: unassigned.length,
        cancelledCount: cancelled.length,
      };
    });

    app.get(`${path}/cases/:id/calls.pdf`, (request, reply): FastifyReply => {
      const { id } = texts(request.params, "id");
      const organisation = organisationIn(request);
      // The calls before writing come first, so a case found in both lists gives the history of
      // its call. Ids are compared as text, so an id that is no number finds nothing.
      const counted = [...callsBeforeWriting(state, organisation), ...countedCases(state, organisation)].find(
        ({ consultation }) => String(consultation.id) === id,
      );
      if (!counted) throw new Refusal(404, "There is no such case here.");
      return sendFile(reply, callHistory(state, counted));
    });
  }
}
