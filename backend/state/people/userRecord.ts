/*
 * Builds what the client learns about a signed-in person: the full record for a page, and the
 * choice of organisations after a sign-in. Both use the same lists of organisations, one for each
 * kind, and the same overall role. The full record also depends on the page, which selects the
 * practice whose roles and rights count and the organisation whose letterhead is used. The
 * session's slots supply the ids for this, and the memberships decide whether a practice id still
 * holds.
 */
import type { OrganisationLists } from "../../../src/js/common/records/people/OrganisationLists";
import type { UserOrganisationAnswer } from "../../../src/js/common/records/people/UserOrganisationAnswer";
import type { OrganisationEntry, User, UserRecord } from "../../../src/js/common/records/people/UserRecord";
import { countUnreadFiles } from "../files/fileLibrary";
import type { Entry } from "../journal";
import { letterheadOf } from "../patients/letters";
import { offeredTransport } from "../patients/transport";
import type { State } from "../State";
import { describeAvailability, isLive } from "../services/onCall";
import { lacksRole } from "../services/specialists";
import type { Membership, Roles } from "./memberships";
import { isSame, type OrganisationKey, type OrganisationKind } from "./organisations";
import type { Person } from "./people";
import { opensAdministration, pageOf, ROLE_PAGES, type RolePage, readsReports, roleOf } from "./rolePages";
import type { Session } from "./sessions";

export const EMAIL_DOMAINS = ["vornalix.test", "nhs.net"];

/** Who is signed in, as this page of theirs sees it. */
export function userRecord(state: State, session: Session, page?: RolePage): UserRecord {
  // Rights of the person become fields set to true; one they lack is absent, not false. The
  // current ids go out under their slot names, and that of the service a second time as the
  // department.
  const { person, administrator, current, ersRole, justSignedIn } = session;
  return {
    user: {
      ...describe(state, session, page),
      switchFromUser: administrator ? { fullName: administrator.person.fullname } : null,
    },
    role: roleOf(state, person),
    ...current,
    ...describeAvailability(state, person),
    departmentId: current.currentManagingServiceId,
    ...Object.fromEntries(person.rights.map((right) => [right, true])),
    justSignedIn,
    unreadFilesCount: countUnreadFiles(state, person),
    ersSession: ersRole,
    acceptedEula: person.acceptedTerms,
    validEmailDomains: EMAIL_DOMAINS,
  };
}

/**
 * The order of the spreads settles clashes: the stored profile overrides the default before it,
 * the rights in the page's practice override the profile, and the fields that follow, such as the
 * id and the email, override both.
 */
function describe(state: State, session: Session, page: RolePage | undefined): User {
  const { person } = session;
  const memberships = state.memberships.of(person);
  const practice = practiceOf(session, page, memberships);
  // Until the page has a practice, it asks whoever sees patients somewhere for one.
  const places = practice ? [practice] : memberships;
  // Doctor, assistant and secretary are asked of the page's practice alone when there is one: a
  // doctor in practice 3 who manages practice 8 is no doctor on the managing page for 8.
  // Specialist and admin are asked of all memberships on any page.
  const has = (role: keyof Roles, among = places) => among.some(({ roles }) => roles[role]);
  const { managingPractices, managingServices, managingCcgs } = organisationLists(state, person);
  const workplace = workplaceOf(session, page);
  // Without a workplace the first membership lends its letterhead; without memberships there is
  // none.
  const employer = workplace ? state.organisations.find(workplace) : memberships[0]?.organisation;
  return {
    // Until they say otherwise.
    sendEmailOnQuestionnaireReturn: true,
    ...person.profile,
    ...practice?.rights,
    id: person.id,
    username: person.username,
    email: person.username,
    fullname: person.fullname,
    ...(employer && letterheadOf(employer)),
    version: person.version,
    hasAvatar: person.photo !== undefined,
    phoneNumber: person.phoneNumber,
    additionalPhoneNumbers: person.additionalPhoneNumbers,
    rememberedDevices: person.trustedDevices,
    inviteTemps: person.inviteTemps,
    transportOptions: offeredTransport(state, person),
    trainingMode: person.trainingMode,
    useExperimentalFeatures: person.rights.includes("canUseExperimentalFeatures"),
    canSmartCardAuthentication: person.smartCard !== undefined,
    smartCardUuid: person.smartCard?.uuid ?? null,
    isDoctor: has("isDoctor"),
    isDoctorAssistant: has("isDoctorAssistant"),
    isSpecialist: has("isSpecialist", memberships),
    isSecretary: places.some(isSecretary),
    isAdmin: has("isAdmin", memberships),
    secretaryAvailable: places.some(({ organisation }) => hasSecretaryFor(state, person, organisation)),
    roles: memberships.map(pageOf),
    practices: managingPractices.filter(({ isDoctor, isDoctorAssistant }) => isDoctor || isDoctorAssistant),
    managingPractices,
    managingServices,
    managingCcgs,
    hospitalDepartments: managingServices
      .filter(({ isSpecialist }) => isSpecialist)
      .map(({ id, name }) => ({ id, name, freeRoster: state.services.withId(id)?.freeRoster })),
    managingPracticesCount: managingPractices.length,
    managingServicesCount: managingServices.length,
    managingCcgsCount: managingCcgs.length,
  };
}

/** In whose name the page writes, also when another page of the person has been opened since. */
function workplaceOf({ current, workplace }: Session, page: RolePage | undefined): OrganisationKey | undefined {
  if (!page) return workplace;
  const { kind, slot } = ROLE_PAGES[page];
  const id = current[slot];
  // The page's own slot goes first because the workplace follows whichever page chose last: with
  // practice 3 in the slot and service 12 as the workplace, the practice page still writes for
  // practice 3. An empty slot falls back on the workplace.
  return id === undefined ? workplace : { kind, id };
}

/** For which the page works; nothing on a page for something else. */
function practiceOf({ current }: Session, page: RolePage | undefined, memberships: Membership[]) {
  if (!page || ROLE_PAGES[page].kind !== "practice") return undefined;
  const id = current[ROLE_PAGES[page].slot];
  // An id without a matching membership finds nothing, and the caller then looks at all
  // memberships instead.
  return memberships.find(({ organisation }) => organisation.kind === "practice" && organisation.id === id);
}

/** A clinician who may also see to the drafts writes as a clinician. */
const isSecretary = ({ roles, rights }: Membership): boolean =>
  Boolean(roles.isSecretary || ((rights.canManageDraftCases || roles.isDoctorAssistant) && !roles.isDoctor));

/** A colleague who completes the practice's drafts. */
function hasSecretaryFor({ memberships }: State, person: Person, practice: OrganisationKey): boolean {
  // Somebody's own right to complete drafts does not give them a secretary, so they are left out.
  const colleagues = memberships.members(practice).filter(({ id }) => id !== person.id);
  return colleagues.some((colleague) => memberships.find(colleague, practice)?.rights.canManageDraftCases);
}

export function organisationLists(state: State, person: Person): OrganisationLists {
  const entries = (kind: OrganisationKind) =>
    state.memberships.of(person, kind).map((membership) => describeOrganisation(state, membership));
  return { managingPractices: entries("practice"), managingServices: entries("service"), managingCcgs: entries("ccg") };
}

/** The others are between them and the organisation. */
export const shownRoles = ({ isAdmin, isDoctor, isDoctorAssistant, isSpecialist }: Roles) => ({
  isAdmin,
  isDoctor,
  isDoctorAssistant,
  isSpecialist,
});

/** Unless the practice says otherwise. */
const INVITES_PATIENTS = { enabledVirtualConsultation: true, enabledPatientUpload: true };

/**
 * Whatever is picked out by name here stays out of `shown`, which is spread into the entry whole:
 * a field added to organisations reaches the client unless it is named here too. For a practice
 * the invitation defaults come first, so that its rights and own fields can override them. A ccg
 * gets its roles but no rights.
 */
function describeOrganisation(state: State, { person, organisation, roles, rights }: Membership): OrganisationEntry {
  const {
    kind,
    ccgIds,
    hospitalId: _hospital,
    location: _location,
    logo,
    transportOptions: _transport,
    forms: _forms,
    questionnaireForms = [],
    settings: _settings,
    ...shown
  } = organisation;
  // They go out as plain names for a service and as objects with a name for the other kinds. The
  // first one also serves as the parent.
  const ccgs = state.organisations.ccgsOf(ccgIds);
  return {
    ...(kind === "practice" && { ...INVITES_PATIENTS, ...rights }),
    ...shown,
    ...(kind === "service" && { ...rights, ...describeWork(state, organisation.id, roles) }),
    ...shownRoles(roles),
    favourite: person.favouriteOrganisations.some((each) => isSame(each, organisation)),
    picture: logo && { id: logo.id },
    questionnaireForms: questionnaireForms.map(({ id, name }) => ({ id, name })),
    ccgs: ccgs.map(({ name }) => (kind === "service" ? name : { name })),
    parentCcgDetails: ccgs[0] && { name: ccgs[0].name },
    numberOfOnboardedUsers: state.memberships.members(organisation).length,
    numberOfNonOnboardedUsers: state.memberships.at(organisation).filter(({ person }) => !person.isOnboarded).length,
  };
}

/** What the people of a service need to know about it. */
function describeWork({ services }: State, serviceId: number, roles: Roles): Partial<OrganisationEntry> {
  // This may find nothing; the live check then gets an empty object, and the intermediate services
  // stay undefined.
  const service = services.withId(serviceId);
  return {
    supportsRealtimeCalls: isLive(service ?? {}),
    intermediateServices: service?.intermediateServices,
    hasSpecialistRole: !lacksRole(service, roles),
  };
}

/** What the choice after a sign-in offers. */
export function organisationChoice(state: State, person: Person): UserOrganisationAnswer {
  const lists = organisationLists(state, person);
  // One membership is enough to keep `isSystemAdmin` false, whatever system rights the person has.
  // This matches the start page, where system rights count only for people without memberships.
  const hasOrganisation = state.memberships.of(person).length > 0;
  return {
    ...lists,
    ...Object.fromEntries(person.rights.map((right) => [right, true])),
    isSystemAdmin: !hasOrganisation && (opensAdministration(person) || readsReports(person)),
    role: roleOf(state, person),
    mostLoginRecord: mostFrequentSignIn(state, person),
  };
}

function mostFrequentSignIn({ journal }: State, person: Person): UserOrganisationAnswer["mostLoginRecord"] {
  // These are the entries that choosing an organisation writes while the session has just been
  // signed in.
  const signIns = journal.by(person).filter(({ event }) => event === "sign_in_success");
  // Application and organisation count as a pair, so signing in to one practice as a doctor and as
  // its manager is counted separately.
  const times = ({ app, organisation }: Entry) =>
    signIns.filter((each) => each.app === app && each.organisation?.id === organisation?.id).length;
  // Three sign-ins as doctor for practice 3 and two for service 12 bring an entry of the former to
  // the front. The sort is stable, so among equal counts the entry that the journal lists first
  // wins.
  const [most] = signIns.toSorted((one, other) => times(other) - times(one));
  // Without any sign-in there is no first entry, and the answer is null.
  return most?.app ? { app: most.app, organisationId: most.organisation?.id } : null;
}
