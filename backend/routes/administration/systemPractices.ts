/*
 * Lets whoever administers all practices search them and change one. The update finds its practice
 * through administeringIn(), compares the request with what is stored, saves, and describes the
 * practice again for the answer.
 */
import type { FastifyInstance, FastifyReply, FastifyRequest } from "fastify";
import type { AdministeredPractice } from "../../../src/js/common/records/practices/PracticeRecord";
import { texts } from "../../fields";
import { describePage } from "../../paging";
import { isOutdated } from "../../recordVersion";
import {
  describeAdministered,
  findPractices,
  PRACTICE_FIELDS,
  savePractice,
} from "../../state/administration/practices";
import { demandPracticeAdministration } from "../../state/administration/systemRights";
import type { Managing } from "../../state/practices/settings";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { PRACTICE_PATH } from "../practices/practices";

/** The practice in the path, for whoever administers them all. */
export function administeringIn(state: State, { session, params }: FastifyRequest): Managing {
  // The right is checked before the practice is looked up, so somebody without it gets the same
  // refusal whether or not the practice exists.
  demandPracticeAdministration(session.person);
  // The path gives a text, but practices are found by number; a text that is no number becomes
  // NaN.
  const practice = state.organisations.find({ kind: "practice", id: Number(texts(params, "practiceId").practiceId) });
  if (!practice) throw new Refusal(404, "There is no such practice.");
  return { state, manager: session.person, practice };
}

export function systemPracticeRoutes(app: FastifyInstance, state: State): void {
  app.get("/api/admin/practices", ({ session, query }) => {
    demandPracticeAdministration(session.person);
    const practices = findPractices(state, texts(query, "keyword").keyword);
    return describePage(query, practices, (practice) => describeAdministered(state, practice));
  });

  app.post(`${PRACTICE_PATH}/update`, (request, reply): FastifyReply | AdministeredPractice => {
    const managing = administeringIn(state, request);
    const stored = describeAdministered(state, managing.practice);
    // This has to come before the save: a late request gets the stored practice back and changes
    // nothing.
    if (isOutdated(request, stored)) return reply.code(412).send(stored);
    savePractice(managing, texts(request.body, ...PRACTICE_FIELDS));
    return describeAdministered(state, managing.practice);
  });
}
