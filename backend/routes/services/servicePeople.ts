import type { FastifyInstance } from "fastify";
import { choicesIn, texts } from "../../fields";
import { unlockForOwner } from "../../state/people/accounts";
import { invite } from "../../state/people/newcomers";
import type { State } from "../../state/State";
import {
  addColleague,
  changeJobTitle,
  colleagueIn,
  createColleague,
  type GivenRight,
  giveRight,
  removeSpecialist,
} from "../../state/services/servicePeople";
import { personChanges } from "../people/personChanges";
import { managingIn, SERVICE_PATH } from "./managedServices";

/** By the ends of their paths. */
const RIGHTS: Record<string, GivenRight> = {
  admin: "isAdmin",
  reporting: "canReport",
  patientFlow: "canManagePatientFlow",
  configureReferralForms: "canConfigureReferralForms",
  manageConfiguration: "canManageConfiguration",
  manageErsBooking: "canBookErs",
  manageReportPid: "canGenerateReportWithPID",
};

/** How the managers of a service look after its people. */
export function servicePeopleRoutes(app: FastifyInstance, state: State): void {
  const addChange = personChanges(app, SERVICE_PATH, (request) => managingIn(state, request, "canWrite"));

  addChange("POST", "/users", (managing, _userId, body) => {
    const { firstName, surname, introduction, email, ...flags } = texts(
      body,
      ...(["firstName", "surname", "introduction", "email"] as const),
      ...(["specialist", "administrative", "reporting", "pid", "invitation"] as const),
    );
    createColleague(managing, {
      account: { firstName: firstName.trim(), surname: surname.trim(), introduction, email: email.trim() },
      isSpecialist: flags.specialist === "true",
      isAdmin: flags.administrative === "true",
      roleIds: choicesIn(body, "roles"),
      rights: { canReport: flags.reporting === "true", canGenerateReportWithPID: flags.pid === "true" },
      isInvited: flags.invitation === "true",
    });
  });

  addChange("POST", "/users/:userId/invitation", (managing, userId) => {
    invite(state, colleagueIn(managing, userId).person);
  });
  addChange("DELETE", "/users/:userId/lock", (managing, userId) => {
    unlockForOwner(state, colleagueIn(managing, userId).person);
  });
  for (const [path, right] of Object.entries(RIGHTS)) {
    addChange("POST", `/users/:userId/${path}`, (managing, userId, body) => {
      const { access, reporting } = texts(body, "access", "reporting");
      giveRight(managing, userId, right, (right === "canReport" ? reporting : access) === "true");
    });
  }

  addChange("POST", "/admins/:userId", (managing, userId) => addColleague(managing, userId, { isAdmin: true }));
  addChange("POST", "/specialists/:userId", (managing, userId, body) =>
    addColleague(managing, userId, { isSpecialist: true, roleIds: choicesIn(body, "roles") }),
  );
  addChange("DELETE", "/specialists/:userId", removeSpecialist);
  addChange("POST", "/specialists/:userId/title", (managing, userId, body) =>
    changeJobTitle(managing, userId, texts(body, "introduction").introduction),
  );
}
