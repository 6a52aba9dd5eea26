import type {
  GpSystemConfig,
  PracticeRecord,
  PracticeUserEntry,
} from "../../../src/js/common/records/practices/PracticeRecord";
import { describeAccount } from "../people/accounts";
import type { Membership } from "../people/memberships";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";

/** A practice as one of its people sees it, with what they may do there. */
export function describePractice(state: State, viewer: Person, practiceId: string): PracticeRecord {
  const membership = state.memberships.find(viewer, { kind: "practice", id: Number(practiceId) });
  if (!membership) throw new Refusal(403, "You do not work for this practice.");
  const { organisation: practice, rights } = membership;
  const people = state.memberships.everAt(practice);
  // Whoever does not look after the people learns their names, which the figures are about.
  const describe = rights.canRead ? describeColleague : nameColleague;
  return {
    ...rights,
    ...describeDetails(practice),
    doctors: people.filter(({ roles }) => roles.isDoctor).map(describe),
    admins: people.filter(({ roles }) => !roles.isDoctor).map(describe),
    forms: practice.forms ?? [],
    questionnaireForms: practice.questionnaireForms ?? [],
  };
}

/** What everybody sees of it who looks after practices. */
export function describeDetails(practice: Organisation): PracticeRecord {
  const { id, name, odsCode, address, reportEmailAddress, directDialNumber, logo, location } = practice;
  const { emisReportMode, systemOneReportMode, settings = {} } = practice;
  const { apiKey: _key, exclusions: _exclusions, closedServices: _closed, systemConfig, ...shownSettings } = settings;
  return {
    ...shownSettings,
    ...{ id, name, odsCode, address, reportEmailAddress, directDialNumber, emisReportMode, systemOneReportMode },
    lat: location?.lat,
    lng: location?.lng,
    picture: logo && { id: logo.id },
    // Each logo has an address of its own.
    version: logo?.id,
    systemConfig: systemConfig && withoutSecrets(systemConfig),
  };
}

/** Stands for a password or key that is set. When it comes back, nobody has typed another one. */
const PLACEHOLDER = "unchanged";

const SECRETS = { apiPassword: "API password", apiKey: "API key" };

function withoutSecrets({ apiPassword, apiKey, ...config }: GpSystemConfig): GpSystemConfig {
  return { ...config, apiPassword: apiPassword && PLACEHOLDER, apiKey: apiKey && PLACEHOLDER };
}

/** The placeholder stands for them towards their own server and user alone. */
export function withSecrets(config: GpSystemConfig, former: GpSystemConfig | null | undefined): GpSystemConfig {
  const isSame = (name: "serverAddress" | "username") => (config[name] ?? "") === (former?.[name] ?? "");
  const isForBoth = isSame("serverAddress") && isSame("username");
  const secret = (name: keyof typeof SECRETS) => {
    if (config[name] !== PLACEHOLDER) return config[name];
    if (isForBoth) return former?.[name];
    throw new Refusal(400, `Please type the ${SECRETS[name]} again: the stored one is for another server or user.`);
  };
  return { ...config, apiPassword: secret("apiPassword"), apiKey: secret("apiKey") };
}

function nameColleague({ person, roles, hasLeft }: Membership): PracticeUserEntry {
  const { id, fullname, photo, version } = person;
  return { id, fullname, hasAvatar: photo !== undefined, version, isDoctor: roles.isDoctor === true, removed: hasLeft };
}

export function describeColleague({ person, organisation, roles, rights, hasLeft }: Membership): PracticeUserEntry {
  const { firstName, introduction, professionalIdType, professionalId } = person.profile;
  const isAssistant = roles.isDoctorAssistant === true;
  return {
    ...rights,
    ...describeAccount(person),
    firstName,
    introduction,
    professionalIdType,
    professionalId,
    isDoctor: roles.isDoctor === true,
    isManager: roles.isAdmin === true,
    isAssistant,
    canCreateDoctorCase: isAssistant,
    // Whoever answers for the practice's figures opens the cases behind them. Historical cases name their patients, too.
    canReadPid: Boolean(rights.canGenerateReportWithPID || rights.canReport || rights.canManageHistoricalCases),
    subscription: person.isOnboarded ? null : "Pending",
    roles: organisation.settings?.roles?.filter(({ id }) => roles.roleIds?.includes(id)),
    removed: hasLeft === true,
    newUserAddedReminder: roles.newUserAddedReminder === true,
    userLockedAddedReminder: roles.userLockedAddedReminder === true,
  };
}
