/*
 * Sets and removes the logo of a practice for two kinds of people. Each route first settles with
 * managingIn who is acting and on which practice, then changes the logo, and answers with the
 * practice described afresh, so the page can show the result.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import type { PracticeRecord } from "../../../src/js/common/records/practices/PracticeRecord";
import { isUpload } from "../../fields";
import { describeAdministered } from "../../state/administration/practices";
import { administersPractices } from "../../state/administration/systemRights";
import { changeLogo, removeLogo } from "../../state/practices/practiceDetails";
import { describePractice } from "../../state/practices/practiceRecord";
import type { Managing } from "../../state/practices/settings";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { administeringIn } from "../administration/systemPractices";
import { managingPracticeIn, PRACTICE_PATH } from "./practices";

/** A practice's own managers change its logo, and those who administer all practices. */
export function practiceLogoRoutes(app: FastifyInstance, state: State): void {
  // The administrator's way is tried first, so somebody with both roles takes it, and the canWrite
  // check is not made.
  const managingIn = (request: FastifyRequest): Managing =>
    administersPractices(request.session.person)
      ? administeringIn(state, request)
      : managingPracticeIn(state, request, "canWrite");

  app.post(`${PRACTICE_PATH}/logos`, (request) => {
    const managing = managingIn(request);
    const { picture } = request.body as { picture?: unknown };
    // Refused before changeLogo is called, so the old logo stays.
    if (!isUpload(picture)) throw new Refusal(400, "There is no picture.");
    changeLogo(managing, picture);
    return describe(managing);
  });

  app.delete(`${PRACTICE_PATH}/logos`, (request) => {
    const managing = managingIn(request);
    removeLogo(managing);
    return describe(managing);
  });
}

/** For the page of either; somebody may have both. */
function describe({ state, manager, practice }: Managing): PracticeRecord {
  // Without a membership the first spread adds nothing. For somebody with both, fields of the same
  // name come from describeAdministered, which is spread last.
  return {
    ...(state.memberships.find(manager, practice) && describePractice(state, manager, String(practice.id))),
    ...describeAdministered(state, practice),
  };
}
