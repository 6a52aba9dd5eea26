/*
 * Lets the managers of a practice add, invite, unlock and remove its people and change their
 * levels, rights, reminders and roles. Each route first establishes which practice the signed-in
 * person manages with the right to write, then turns the body into plain values and hands both to
 * the functions that change the state. Changes to one person share a common way of being
 * registered, and changes to roles another that answers with the whole practice. Values that
 * cannot be read are refused before anything is changed.
 */
import dayjs from "dayjs";
import type { FastifyInstance, FastifyRequest } from "fastify";
import { ISO_DATE } from "../../../src/js/common/utils/times/dates";
import { choicesIn, texts } from "../../fields";
import { day, id, isOn, recordOf, refuse } from "../../readers";
import { isAwaited } from "../../state/people/newcomers";
import { saveProfileOf } from "../../state/people/personnel";
import { practiceManagedBy } from "../../state/practices/managedPractice";
import {
  addColleague,
  changeReminders,
  colleagueIn,
  createColleague,
  giveLevel,
  giveRight,
  inviteColleague,
  type Level,
  letSendForClinicians,
  type NewPlace,
  removeColleague,
  unlockColleague,
} from "../../state/practices/practicePeople";
import { describeColleague, describePractice } from "../../state/practices/practiceRecord";
import { addRole, giveRoles, removeRole } from "../../state/practices/practiceRoles";
import type { Managing } from "../../state/practices/settings";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { personChanges } from "../people/personChanges";
import { managingPracticeIn, PRACTICE_PATH } from "./practices";

/**
 * One shape for giving and taking, so that levels and rights can stand in the same table and share
 * one loop.
 */
type Change = (managing: Managing, userId: string, isGiven: boolean) => void;

const levelChange =
  (level: Level): Change =>
  (managing, userId, isGiven) =>
    giveLevel(managing, userId, level, isGiven);
/**
 * The names are taken from `giveRight` itself, so a right it does not know fails to compile.
 */
const rightChange =
  (right: Parameters<typeof giveRight>[2]): Change =>
  (managing, userId, isGiven) =>
    giveRight(managing, userId, right, isGiven);

/** By the end of its path, with the field that says whether it is given or taken. */
const RIGHTS: [path: string, field: string, Change][] = [
  ["admin", "access", levelChange("Admin")],
  ["manageDraftCases", "manageDraftCases", levelChange("Secretary")],
  ["createDoctorCase", "createDoctorCase", letSendForClinicians],
  ["reporting", "reporting", rightChange("canReport")],
  ["configureReferralForms", "canConfigureReferralForms", rightChange("canConfigureReferralForms")],
  ["manageHistoricalCases", "manageHistoricalCases", rightChange("canManageHistoricalCases")],
];

/** The account is known and still has to be set up by its owner. */
const UNFINISHED = { success: false, errors: "unFinished" };

/** How the managers of a practice look after its people. */
export function practicePeopleRoutes(app: FastifyInstance, state: State): void {
  // Runs for every request and not once at the start, so a manager who loses the right is refused
  // from the next request on.
  const managingIn = (request: FastifyRequest) => managingPracticeIn(state, request, "canWrite");

  const addChange = personChanges(app, PRACTICE_PATH, managingIn);

  app.post(`${PRACTICE_PATH}/users`, (request) => {
    // Comes before the address is looked up, so only a manager learns whether an account is
    // waiting there.
    const managing = managingIn(request);
    const account = accountIn(request.body);
    const known = state.people.named(account.email);
    if (known && isAwaited(state, known)) return UNFINISHED;
    // Read before the colleague is created: an impossible day refuses the request and leaves
    // nobody half added.
    const invitationDue = invitationDayIn(request.body);
    const person = createColleague(managing, account, formPlaceIn(request.body), invitationDue);
    return invitationDue ? { inviteLater: true } : describeColleague(colleagueIn(managing, String(person.id)));
  });

  app.post("/api/admin/doctors/associate", ({ session, body }) => {
    // What remains after the three named fields is exactly the set of flags that `placeOf`
    // expects.
    const { "practice-id": practiceId, selected, ifAddUser, ...levels } = associationIn(body);
    const manager = session.person;
    const managing = { state, manager, practice: practiceManagedBy(state, manager, String(practiceId), "canWrite") };
    // Only somebody new to the practice has to be ready for it.
    const person = ifAddUser ? personWithId(selected) : colleagueIn(managing, String(selected)).person;
    if (ifAddUser && isAwaited(state, person)) return UNFINISHED;
    addColleague(managing, person, placeOf(levels));
    // Somebody removed before finishing the account no longer counts as awaited, passes the check
    // above and is invited again here.
    if (ifAddUser && !person.isOnboarded) inviteColleague(managing, String(person.id));
    return { success: true };
  });

  // Looks among all people and not just the colleagues, so this can also bring in somebody new to
  // the practice.
  addChange("POST", "/admins/:userId", (managing, userId) =>
    addColleague(managing, personWithId(userId), { levels: ["Admin"], sendsForClinicians: false }),
  );
  addChange("DELETE", "/doctors/:userId", (managing, userId) => giveLevel(managing, userId, "Clinician", false));
  for (const [path, field, change] of RIGHTS) {
    addChange("POST", `/users/:userId/${path}`, (managing, userId, body) => {
      // The flag is read before `change` is called, so a missing or odd value changes nothing.
      change(managing, userId, flagIn(body, field));
    });
  }
  // Both flags have to be sent each time; leaving one out refuses the request and does not keep
  // its old value.
  addChange("POST", "/users/:userId/reminder", (managing, userId, body) =>
    changeReminders(managing, userId, {
      newUserAddedReminder: flagIn(body, "newUserAddedReminder"),
      userLockedAddedReminder: flagIn(body, "userLockedAddedReminder"),
    }),
  );
  addChange("POST", "/users/:userId/invitation", inviteColleague);
  addChange("DELETE", "/users/:userId/lock", unlockColleague);
  addChange("POST", "/users/:userId/removeFromPractice", removeColleague);
  // Only the introduction is picked from the body, so no other detail can be changed through this
  // address.
  addChange("POST", "/doctors/:userId/title", (managing, userId, body) =>
    saveProfileOf(state, managing.manager, colleagueIn(managing, userId).person, texts(body, "introduction")),
  );

  /** The answer is the practice as it is then. */
  function addRoleChange(method: "POST" | "DELETE", path: string, change: (request: FastifyRequest) => void): void {
    app.route({
      method,
      url: PRACTICE_PATH + path,
      handler(request: FastifyRequest) {
        // Has to run before the practice is described, so that the answer shows the change; a
        // refusal thrown here skips the description.
        change(request);
        return describePractice(state, request.session.person, texts(request.params, "practiceId").practiceId);
      },
    });
  }
  addRoleChange("POST", "/roles", (request) => addRole(managingIn(request), texts(request.body, "name").name.trim()));
  addRoleChange("DELETE", "/roles/:roleId", (request) =>
    removeRole(managingIn(request), texts(request.params, "roleId").roleId),
  );
  addRoleChange("POST", "/doctors/:userId/roles", (request) =>
    giveRoles(managingIn(request), texts(request.params, "userId").userId, choicesIn(request.body, "roles")),
  );

  function personWithId(userId: string | number) {
    const person = state.people.withId(Number(userId));
    if (!person) throw new Refusal(404, "There is no such user.");
    return person;
  }
}

/**
 * Serves the reader of the JSON body and the parameter type of `placeOf` alike, so a flag added
 * here is demanded in both places.
 */
const LEVEL_FLAGS = { doctorRole: isOn, administrative: isOn, manageDraftCases: isOn, canCreateCase: isOn };

const associationIn = recordOf({ "practice-id": id, selected: id, ifAddUser: isOn, ...LEVEL_FLAGS });

/**
 * Keeps the levels whose flag is set: with `doctorRole` and `manageDraftCases` true and
 * `administrative` false the result is Clinician and Secretary.
 */
function placeOf(flags: Record<keyof typeof LEVEL_FLAGS, boolean>): NewPlace {
  const { doctorRole, administrative, manageDraftCases, canCreateCase } = flags;
  const levels: [Level, boolean][] = [
    ["Clinician", doctorRole],
    ["Admin", administrative],
    ["Secretary", manageDraftCases],
  ];
  return { levels: levels.flatMap(([level, isHeld]) => (isHeld ? level : [])), sendsForClinicians: canCreateCase };
}

/** What a form leaves out is not given. */
function formPlaceIn(body: unknown): NewPlace {
  const { doctorRole, administrative, manageDraftCases, canCreateCase } = texts(
    body,
    ...(["doctorRole", "administrative", "manageDraftCases", "canCreateCase"] as const),
  );
  // Only the exact text "true" counts, so an unexpected value gives no level and is not refused.
  return placeOf({
    doctorRole: doctorRole === "true",
    administrative: administrative === "true",
    manageDraftCases: manageDraftCases === "true",
    canCreateCase: canCreateCase === "true",
  });
}

/**
 * Blanks around the address are cut before it is compared with known accounts, so a stray one does
 * not create a second account.
 */
function accountIn(body: unknown) {
  const fields = texts(
    body,
    ...(["firstName", "surname", "email", "introduction", "professionalIdType", "professionalId"] as const),
  );
  const { firstName, surname, email } = fields;
  return { ...fields, firstName: firstName.trim(), surname: surname.trim(), email: email.trim() };
}

/** Nothing for an invitation that goes out at once. */
function invitationDayIn(body: unknown): number | undefined {
  const { invitationDate } = texts(body, "invitationDate");
  // The invitation is due at local midnight as the day begins. At noon on 6 May, 8 May lies ahead
  // and is returned, while 6 May has already begun and gives undefined, as does a missing date,
  // which counts as 0. `day()` refuses dates such as 31 February, which dayjs would carry over
  // into March.
  const begin = invitationDate ? dayjs(day()(invitationDate), ISO_DATE).valueOf() : 0;
  return begin > Date.now() ? begin : undefined;
}

/**
 * Accepts "true" and "false" only. Anything else, a missing field included, is refused, so an
 * incomplete request is never taken as a wish to withdraw a right.
 */
function flagIn(body: unknown, name: string): boolean {
  const { [name]: given } = texts(body, name);
  return given === "true" || (given === "false" ? false : refuse());
}
