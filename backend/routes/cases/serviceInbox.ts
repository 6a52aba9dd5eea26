/*
 * Answers the managers' requests for the cases of a service: a filtered page of them, their
 * counts, and a single opened case. For lists and counts the request's text fields are turned into
 * a typed filter, the person's rights in the service are looked up, and both go to the functions
 * that read the state. Any field that can't be understood ends the request with a 400 before cases
 * are read.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { InboxCounts, InboxListAnswer } from "../../../src/js/common/records/cases/ServiceInbox";
import { choicesIn, texts } from "../../fields";
import { pageIn } from "../../paging";
import { readableCase } from "../../state/cases/caseAccess";
import { describeOpenedCase } from "../../state/cases/openedCase";
import { countInbox, type InboxFilter, listInbox } from "../../state/cases/serviceInbox";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { managingIn } from "../services/managedServices";

const LISTS = ["shared", "worklist", "ers", "completed"] as const;
const ORDERS = ["dateCreated", "dateUpdated", "latestCase", "urgent"] as const;

/** Where managers find every case of their service. */
export function serviceInboxRoutes(app: FastifyInstance, state: State): void {
  app.post("/api/admin/getHospitalDepartmentCases/:serviceId", (request): InboxListAnswer => {
    const filter = filterIn(request);
    // The filter is read first because the list's type decides which right is needed.
    const { manager, service } = managingIn(state, request, filter.listType === "ers" ? "canBookErs" : "canReport");
    return listInbox(state, manager, service, filter, pageIn(request.body));
  });

  app.post("/api/admin/getHospitalDepartmentCasesCount/:serviceId", (request): InboxCounts => {
    // Either right is enough here, so those who handle only e-RS cases get the counts too.
    const { service } = managingIn(state, request, "canReport", "canBookErs");
    return countInbox(state, service, filterIn(request));
  });

  app.get("/api/admin/getConsultationByHospitalDepartment/:id", ({ session: { person }, params }) => ({
    call: describeOpenedCase(state, person, readableCase(state, person, texts(params, "id").id)),
  }));
}

function filterIn({ body }: FastifyRequest): InboxFilter {
  const fields = texts(body, "listType", "sortBy", "from", "to", "searchKey", "submissionStart", "submissionEnd");
  // The texts are spread first, so that the parsed values below replace them; from, to and
  // searchKey stay as they came.
  return {
    ...fields,
    listType: oneOf(LISTS, fields.listType),
    sortBy: oneOf(ORDERS, fields.sortBy || "dateCreated"),
    submissionStart: hoursIn(fields.submissionStart),
    submissionEnd: hoursIn(fields.submissionEnd),
    types: selectionIn(body, "types"),
    selectedPathwayIds: selectionIn(body, "selectedPathwayIds"),
    selectedSpecialistIds: selectionIn(body, "selectedSpecialistIds"),
    ersStatuses: selectionIn(body, "ersStatuses"),
  };
}

/**
 * Returns the entry from the list, which gives the result its narrow type.
 */
function oneOf<Name extends string>(names: readonly Name[], given: string): Name {
  return names.find((name) => name === given) ?? refuse();
}

/**
 * Empty text means no limit, unlike "0", which is a limit of zero hours. "-1" and "a week" are
 * refused, the latter because NaN >= 0 is false.
 */
function hoursIn(text: string): number | null {
  if (!text) return null;
  return Number(text) >= 0 ? Number(text) : refuse();
}

/** Nobody can select nothing: then it is unset. */
function selectionIn(body: unknown, name: string): string[] | undefined {
  const selected = choicesIn(body, name);
  return selected.length > 0 ? selected : undefined;
}

/**
 * As it never returns, it can stand where a value is expected without widening the type.
 */
function refuse(): never {
  throw new Refusal(400, "The cases can't be listed like this.");
}
