/*
 * Serves a practice's page of cases with two routes: one gives the choices that its filters offer,
 * the other fills up to three lists in one request. Both first have managedPracticeIn settle the
 * practice from the request and CASE_RIGHTS, so nothing is described for a request that it turns
 * down. Each filter comes as JSON text in a form field of its own; filterIn checks it, its page is
 * split off, and describeList makes the list. The lists' answers are then merged into one object.
 */
import type { FastifyInstance } from "fastify";
import type {
  PracticeConsultationFilterAnswer,
  PracticeConsultationsAnswer,
  PracticeInboxList,
} from "../../../src/js/common/records/cases/PracticeInbox";
import type { Id } from "../../../src/js/common/records/people/UserRecord";
import { jsonIn, texts } from "../../fields";
import { pageIn } from "../../paging";
import { count, id, listOf, optionalText, type Reader, recordOf, refuse } from "../../readers";
import { CASE_RIGHTS } from "../../state/cases/caseAccess";
import { deletedCaseIn } from "../../state/cases/practiceInbox";
import { describeFilters, describeList } from "../../state/cases/practiceInboxRecord";
import type { State } from "../../state/State";
import { managedPracticeIn, PRACTICE_PATH } from "../practices/practices";

/**
 * Pairs each list with the form field that carries its filter. The literal names are kept, so that
 * fields[field] is checked against the names given to texts.
 */
const FILTERS = [
  ["inbox", "inboxFilter"],
  ["awaiting", "awaitingFilter"],
  ["deleted", "deletedFilter"],
] as const satisfies [PracticeInboxList, string][];

/** Where a practice finds all of its cases. */
export function practiceInboxRoutes(app: FastifyInstance, state: State): void {
  app.get(
    `${PRACTICE_PATH}/practiceConsultationFilter`,
    (request): PracticeConsultationFilterAnswer =>
      describeFilters(state, managedPracticeIn(state, request, ...CASE_RIGHTS)),
  );

  /** Of the three lists those for which a filter comes. */
  app.post(`${PRACTICE_PATH}/practiceConsultations`, (request): PracticeConsultationsAnswer => {
    const { session, body } = request;
    const practice = managedPracticeIn(state, request, ...CASE_RIGHTS);
    const fields = texts(body, "inboxFilter", "awaitingFilter", "deletedFilter", "refreshPathwayAndOutcome");
    const isNew = fields.refreshPathwayAndOutcome === "true";
    // A list whose field is empty is skipped, so its part is missing from the answer instead of
    // being an empty list.
    const answers = FILTERS.filter(([, field]) => fields[field]).map(([list, field]) => {
      const { offset, max, ...filter } = filterIn(jsonIn(fields[field]));
      // The deleted list needs no such hint, as it shows deleted cases itself. For the other two,
      // the id of a deleted case that fits the search key goes along.
      const deleted = list === "deleted" ? undefined : deletedCaseIn(state, practice, filter.searchKey ?? "");
      return {
        ...describeList(state, session.person, practice, { list, filter, pageOf: pageIn({ offset, max }), isNew }),
        ...(deleted && { deletedCaseId: deleted.id }),
      };
    });
    // With no filter at all this gives an empty object. Of a key that two lists share, such as
    // deletedCaseId, the later list's value stays.
    return Object.assign({}, ...answers);
  });
}

/** Nothing of an empty selection; without one, everything. */
const selectionOf =
  <Item>(read: Reader<Item>): Reader<Item[] | undefined> =>
  (given) =>
    given === null ? undefined : listOf(read)(given);

const ids: Reader<Id[] | undefined> = selectionOf(id);

/**
 * A type is either the word TEXT, which is passed on as DEVEDUDE, or an id, which becomes text so
 * that the selection holds strings alone. A synced status other than the two names is refused.
 */
const filterIn = recordOf({
  offset: count,
  max: count,
  from: optionalText,
  to: optionalText,
  searchKey: optionalText,
  types: selectionOf((given) => (given === "TEXT" ? "DEVEDUDE" : String(id(given)))),
  clinicians: ids,
  services: ids,
  pathways: ids,
  outcomes: ids,
  syncedStatus: selectionOf((given) => (given === "Synced" || given === "NotSynced" ? given : refuse())),
});
