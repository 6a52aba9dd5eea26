import type { OrganisationLists } from "../../../src/js/common/records/OrganisationLists";
import type { UserOrganisationAnswer } from "../../../src/js/common/records/UserOrganisationAnswer";
import type { OrganisationEntry, PracticeRights, User, UserRecord } from "../../../src/js/common/records/UserRecord";
import { countUnreadFiles } from "../files/fileLibrary";
import type { Entry } from "../journal";
import { letterheadOf } from "../patients/letters";
import { offeredTransport } from "../patients/transport";
import type { State } from "../State";
import { describeAvailability, isLive } from "../services/onCall";
import { lacksRole } from "../services/specialists";
import type { Membership, Roles } from "./memberships";
import type { OrganisationKey, OrganisationKind } from "./organisations";
import type { Person } from "./people";
import { administersSystem, readsReports, roleOf } from "./rolePages";
import type { Session } from "./sessions";

export const EMAIL_DOMAINS = ["vornalix.test", "nhs.net"];

/** Who is signed in, as their own pages see it. */
export function userRecord(state: State, session: Session): UserRecord {
  const { person, administrator, current, ersRole, justSignedIn } = session;
  return {
    user: {
      ...describe(state, session),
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

function describe(state: State, { person, workplace }: Session): User {
  const memberships = state.memberships.of(person);
  const has = (role: keyof Roles) => memberships.some(({ roles }) => roles[role]);
  const { managingPractices, managingServices, managingCcgs } = organisationLists(state, person);
  // Those at a service go out with the service.
  const practices = memberships.filter(({ organisation }) => organisation.kind !== "service");
  const rights: PracticeRights = Object.assign({}, ...practices.map((membership) => membership.rights));
  const employer = workplace ? state.organisations.find(workplace) : memberships[0]?.organisation;
  return {
    ...person.profile,
    ...rights,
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
    isSpecialist: has("isSpecialist"),
    isSecretary: has("isSecretary"),
    isAdmin: has("isAdmin"),
    secretaryAvailable: memberships.some(({ organisation }) => hasSecretaryFor(state, person, organisation)),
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

/** A colleague who completes the practice's drafts. */
function hasSecretaryFor({ memberships }: State, person: Person, practice: OrganisationKey): boolean {
  const colleagues = memberships.members(practice).filter(({ id }) => id !== person.id);
  return colleagues.some((colleague) => memberships.find(colleague, practice)?.rights.canManageDraftCases);
}

export function organisationLists(state: State, person: Person): OrganisationLists {
  const entries = (kind: OrganisationKind) =>
    state.memberships.of(person, kind).map((membership) => describeOrganisation(state, membership));
  return { managingPractices: entries("practice"), managingServices: entries("service"), managingCcgs: entries("ccg") };
}

/** Unless the practice says otherwise. */
const INVITES_PATIENTS = { enabledVirtualConsultation: true, enabledPatientUpload: true };

function describeOrganisation(state: State, { organisation, roles, rights }: Membership): OrganisationEntry {
  const {
    kind,
    ccgIds,
    hospitalId: _hospital,
    location: _location,
    logo,
    transportOptions: _transport,
    forms: _forms,
    questionnaireForms = [],
    ...shown
  } = organisation;
  const {
    isSecretary: _secretary,
    roleIds: _ids,
    jobTitle: _title,
    redirects: _rules,
    holidays: _holidays,
    hours: _hours,
    ...shownRoles
  } = roles;
  const ccgs = state.organisations.ccgsOf(ccgIds);
  return {
    ...(kind === "practice" && {
      ...INVITES_PATIENTS,
      canConfigureReferralForms: rights.canConfigureReferralForms,
    }),
    ...shown,
    ...(kind === "service" && { ...rights, ...describeWork(state, organisation.id, roles) }),
    ...shownRoles,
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
  const hasOrganisation = state.memberships.of(person).length > 0;
  return {
    ...lists,
    ...Object.fromEntries(person.rights.map((right) => [right, true])),
    isSystemAdmin: !hasOrganisation && (administersSystem(person) || readsReports(person)),
    role: roleOf(state, person),
    mostLoginRecord: mostFrequentSignIn(state, person),
  };
}

function mostFrequentSignIn({ journal }: State, person: Person): UserOrganisationAnswer["mostLoginRecord"] {
  const signIns = journal.by(person).filter(({ event }) => event === "sign_in_success");
  const times = ({ app, organisation }: Entry) =>
    signIns.filter((each) => each.app === app && each.organisation?.id === organisation?.id).length;
  const [most] = signIns.toSorted((one, other) => times(other) - times(one));
  return most?.app ? { app: most.app, organisationId: most.organisation?.id } : null;
}
