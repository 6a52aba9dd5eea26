/*
 * Answers searches in the log of changed settings, page by page. Each route first settles which
 * organisation is meant and whether the person may read it; `pageOf` then gathers that
 * organisation's changes and people, and `changePageOf` reads the search, selects and cuts out the
 * page. The last step knows nothing of requests or rights, so its callers must have checked them.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { ConfigurationChangePage } from "../../../src/js/common/records/administration/ConfigurationChange";
import type { UserEntry } from "../../../src/js/common/records/people/UserEntry";
import { texts } from "../../fields";
import { describePage } from "../../paging";
import { count, id, isOn, listOf, optionalText, type Reader, recordOf } from "../../readers";
import { changesAt, describeChange, peopleOfChanges, selectChanges } from "../../state/changeLog";
import type { Entry } from "../../state/journal";
import { type OrganisationKey, serviceKey } from "../../state/people/organisations";
import type { State } from "../../state/State";
import { nodesIn } from "../../state/services/serviceTree";
import { managedPracticeIn, PRACTICE_PATH } from "../practices/practices";
import { managingIn, SERVICE_PATH } from "../services/managedServices";

/** Who changed what in the settings of a practice, of a service, or of its pathways and triage hubs. */
export function changeLogRoutes(app: FastifyInstance, state: State): void {
  app.post(`${PRACTICE_PATH}/records`, (request) => pageOf(request, managedPracticeIn(state, request, "canRead")));

  // For what is not chosen the path says 0.
  app.post(`${SERVICE_PATH}/pathways/:pathwayId/triagehubs/:triageHubId/records`, (request) => {
    const managing = managingIn(state, request, "canRead");
    const { pathwayId, triageHubId } = texts(request.params, "pathwayId", "triageHubId");
    // With pathway 7 and hub 0, `nodesIn` gets "7" and an empty hub; with pathway 0 the hub isn't
    // looked at.
    const nodes = pathwayId === "0" ? undefined : nodesIn(managing, pathwayId, triageHubId === "0" ? "" : triageHubId);
    // The narrowest choice wins: the hub, else the pathway, else no node.
    return pageOf(request, serviceKey(managing.service), (nodes?.triageHub ?? nodes?.pathway)?.id);
  });

  const pageOf = ({ body }: FastifyRequest, organisation: OrganisationKey, nodeId?: Entry["nodeId"]) =>
    changePageOf(body, changesAt(state, organisation, nodeId), peopleOfChanges(state, organisation));
}

/** Who asks for the people does not know yet whom to choose, and sees everybody's changes. */
export function changePageOf(search: unknown, all: Entry[], users: UserEntry[]): ConfigurationChangePage {
  const { startDate: from, endDate: to, userIds, searchKey, isFetchUsers, ...asked } = searchIn(search);
  // Without `isFetchUsers` an empty choice of people is passed on as empty.
  const isForAll = isFetchUsers && userIds.length === 0;
  const chosen = isForAll ? users.map((user) => user.id) : userIds;
  // Ids may be numbers or texts, so they are compared as texts.
  const changes = selectChanges(all, { from, to, searchKey, userIds: chosen.map(String) });
  // Paged after selecting, so `count` tells how many changes match the search.
  const page = describePage(asked, changes, describeChange);
  return { ...page, ...(isFetchUsers && { users }) };
}

const anyText: Reader<string> = (given) => optionalText(given) ?? "";

/**
 * A missing `offset` or `max` is read as null, which paging turns into 0 and 10; the text "10" is
 * refused.
 */
const searchIn = recordOf({
  startDate: anyText,
  endDate: anyText,
  searchKey: anyText,
  userIds: listOf(id),
  isFetchUsers: isOn,
  offset: count,
  max: count,
});
