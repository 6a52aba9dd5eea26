/*
 * Gives the managers of a practice two logs, page by page: the trail of audits and the changes to
 * its configuration. The handlers first ask managedPracticeIn for the practice with the right to
 * read, then filter the entries, then let describePage turn them into one page.
 */
import type { FastifyInstance } from "fastify";
import type { AuditPage } from "../../src/js/common/records/AuditRecord";
import type { ConfigurationChangePage } from "../../src/js/common/records/ConfigurationChange";
import { textList, texts } from "../fields";
import { describePage } from "../paging";
import { auditPeople, describeEntry, peopleOfTrail } from "../state/cases/auditTrail";
import { describeChange, listChanges } from "../state/practices/practiceLog";
import type { State } from "../state/State";
import { count, id, isOn, listOf, optionalText, recordOf } from "../state/services/settings";
import { managedPracticeIn, PRACTICE_PATH } from "./practices";

/** Who did what in a practice, and who changed it. */
export function practiceLogRoutes(app: FastifyInstance, state: State): void {
  // Both addresses give the same answer under the same right.
  for (const trail of ["manager", "user"]) {
    app.post(`${PRACTICE_PATH}/${trail}/audits`, (request): AuditPage => {
      const practice = managedPracticeIn(state, request, "canRead");
      const filter = { ...texts(request.body, "from", "to", "searchKey"), userIds: textList(request.body, "userIds") };
      return describePage(request.body, auditPeople(state, practice, filter), describeEntry);
    });
  }

  /** Who asks for the people does not know yet whom to choose, and sees everybody's changes. */
  app.post(`${PRACTICE_PATH}/records`, (request): ConfigurationChangePage => {
    const practice = managedPracticeIn(state, request, "canRead");
    const { startDate: from, endDate: to, userIds, searchKey, isFetchUsers, offset, max } = searchIn(request.body);
    const users = peopleOfTrail(state, practice);
    // With users 3 and 8 in the trail and none chosen, the filter gets "3" and "8". If the people
    // are not asked for, an empty choice stays empty.
    const isForAll = isFetchUsers && userIds.length === 0;
    const chosen = isForAll ? users.map((user) => user.id) : userIds;
    const changes = listChanges(state, practice, { from, to, searchKey, userIds: chosen.map(String) });
    // describePage is given offset and max as texts here, so the numbers that searchIn has read
    // are turned back.
    const page = describePage({ offset: String(offset), max: String(max) }, changes, describeChange);
    return { ...page, ...(isFetchUsers && { users }) };
  });
}

const searchIn = recordOf({
  // A missing date or search key becomes an empty text, so that the filter gets texts throughout.
  startDate: (given) => optionalText(given) ?? "",
  endDate: (given) => optionalText(given) ?? "",
  searchKey: (given) => optionalText(given) ?? "",
  userIds: listOf(id),
  isFetchUsers: isOn,
  offset: count,
  max: count,
});
