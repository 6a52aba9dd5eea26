/*
 * Takes orders for tables of cases, mails their orderer a link and hands the file out. An order
 * picks the cases by the same filter as the table of cases and passes them to mailDataset. The
 * link opens a small page, whose own link fetches the file. Both addresses go through datasetIn,
 * so the right to read is checked again at each step and not just when ordering.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import { path } from "../../../src/js/common/utils/server/path";
import { html } from "../../../src/js/common/utils/texts/markup";
import { texts } from "../../fields";
import { sendSmallPage } from "../../smallPage";
import { isSecureAddress } from "../../state/cases/caseMails";
import { casesByState } from "../../state/cases/caseTable";
import { type Dataset, mailDataset } from "../../state/figures/datasets";
import type { OrganisationKey } from "../../state/people/organisations";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendFile } from "../../uploads";
import { caseStateIn, tableQueryIn } from "./reportFilter";
import { reportingSides } from "./reportingSides";

/** Where each side's pages open a case's report. */
const PAGES = { specialists: "services", doctors: "practices" };

/** Where the mail leads: whoever has to sign in first comes back to it. */
export function datasetPageRoutes(app: FastifyInstance, state: State): void {
  app.get("/datasets/:code", (request, reply): FastifyReply => {
    // Called for its refusal alone: it throws before a page is built.
    datasetIn(state, request);
    const address = path`/api/admin/datasets/${texts(request.params, "code").code}`;
    return sendSmallPage(
      reply,
      "Your dataset is ready",
      html`<p><a href="${address}" download>Download the cases</a></p>`,
    );
  });
}

function datasetIn(state: State, { session: { person }, params }: FastifyRequest): Dataset {
  const dataset = state.datasets.get(texts(params, "code").code);
  // They may have lost the right since the mail came.
  const mayRead = dataset && state.memberships.find(person, dataset.organisation)?.rights.canReport;
  // An unknown code, a lost right and somebody else's dataset get the same answer, so it does not
  // tell whether the code exists.
  if (!mayRead || dataset.orderer !== person) throw new Refusal(404, "There is no such dataset for you.");
  return dataset;
}

/** Managers order all cases of a filter as a table. */
export function datasetRoutes(app: FastifyInstance, state: State): void {
  // The path of the side hides the imported path tag within this loop.
  for (const { path, people, peopleField, organisationIn } of reportingSides(state)) {
    app.post(`${path}/casesReport`, (request): { success: boolean; message?: string } => {
      const { body, session } = request;
      const organisation = organisationIn(request);
      const { report, includesNhsNumber } = texts(body, "report", "includesNhsNumber");
      // Settled before the cases are gathered, so a refused order leaves no dataset and no mail
      // behind.
      const refusal = includesNhsNumber === "true" && refusalOfNumbers(request, organisation);
      if (refusal) return { success: false, message: refusal };
      const cases = casesByState(state, organisation, tableQueryIn(body, peopleField))[caseStateIn(body)];
      // For a service with id 1, case 42 gets an address ending in /services?id=1#/reports/42.
      const page = `${request.protocol}://${request.host}/${PAGES[people]}?id=${organisation.id}`;
      mailDataset(state, session.person, cases, {
        organisation,
        includesNhsNumber: includesNhsNumber === "true",
        reportAddress: report === "true" ? (id) => `${page}#/reports/${id}` : undefined,
      });
      return { success: true };
    });
  }

  app.get("/api/admin/datasets/:code", (request, reply): FastifyReply => {
    return sendFile(reply, datasetIn(state, request).upload);
  });

  function refusalOfNumbers({ session: { person } }: FastifyRequest, organisation: OrganisationKey) {
    // Without a membership there are no rights, which counts as a refusal. The right is asked
    // first, then the address.
    const { rights } = state.memberships.find(person, organisation) ?? {};
    if (!rights?.canGenerateReportWithPID) return "You may not order datasets with NHS numbers.";
    return isSecureAddress(person.username) ? undefined : "NHS numbers are sent to secure NHS addresses alone.";
  }
}
