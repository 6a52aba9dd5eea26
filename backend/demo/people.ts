/*
 * Holds one table of demo people, keyed by sign-in name, and turns it into accounts, memberships,
 * invitations and help text. addPeople has to run first: it fills the state from the table, and
 * both addSignIns and demoPerson depend on the people it has added. signIns and signInHelp read
 * the table itself, so they need no state. usernameOf is the one place where a key becomes a
 * sign-in name, which keeps creation, look-up and help in agreement.
 */
import type { SmartCardRole } from "../../src/js/common/records/people/SmartCardSession";
import { invite } from "../state/people/newcomers";
import { PasswordLock } from "../state/people/PasswordLock";
import type { Person } from "../state/people/people";
import { workFor } from "../state/people/rolePages";
import type { State } from "../state/State";
import { hashPassword, randomToken } from "../state/secrets";
import { ADMINISTRATION_PEOPLE } from "./administrationPeople";
import { HAEMATOLOGY_PEOPLE } from "./haematologyPeople";
import { ORGANISATIONS, SERVICES } from "./organisations";
import { clerk, clinician, type DemoPerson, PRACTICE_RIGHTS, SERVICE_RIGHTS } from "./personParts";
import { PRACTICE_PEOPLE } from "./practicePeople";
import { SALTMARSH_PEOPLE } from "./saltmarshPeople";
import { CONSULTANT, DIABETOLOGIST, REGISTRAR } from "./serviceParts";

/**
 * An empty variable falls back to the default too, because of || instead of ??. The same constant
 * is hashed for the accounts and printed by signInHelp, so the help text stays right when the
 * variable changes.
 */
const PASSWORD = process.env.DEMO_PASSWORD || "vornalix-demo";
/** Slow to make, as it should be: once is enough. */
const PASSWORD_HASH = hashPassword(PASSWORD);

const { abbeyLane, brookStreet, castleHill, daleEnd, eastvale, northmoor } = ORGANISATIONS;
/**
 * Memberships in the table take these keys in the same way as those of the practices above; what a
 * person does there comes from the roles and rights that follow the key, not from the kind of
 * organisation.
 */
const {
  cardiology,
  dermatology,
  endocrinology,
  gastroenterology,
  neurology,
  ophthalmology,
  orthopaedics,
  paediatrics,
  respiratory,
} = SERVICES;

/**
 * Keeps the clinician's business function and changes the organisation alone. A card with
 * clinician, clerk and this one therefore offers three distinct roles: two functions at one
 * organisation, and the first function again at a second organisation.
 */
const elsewhere: SmartCardRole = { ...clinician, orgIdentifier: "RE2", orgName: "Eastvale Royal Infirmary" };

/**
 * Not the same set as PRACTICE_RIGHTS: this one adds the right to manage draft cases, and leaves
 * out those for historical cases and referral forms. Changing one set does not change the other.
 */
const PARTNER_RIGHTS = { canRead: true, canWrite: true, canManageDraftCases: true, canReport: true };

/** Who can sign in, by the first half of the sign-in name or, elsewhere, all of it. */
const PEOPLE: Record<string, DemoPerson> = {
  referrer: {
    name: ["Amelia", "Hart", "GP"],
    shows: "a GP of one practice, with cases, bookings and patients",
    worksFor: [[abbeyLane, { isDoctor: true }]],
    rights: ["canUseExperimentalFeatures"],
  },
  partner: {
    name: ["Joseph", "Adeyemi", "GP Partner"],
    shows: "a GP of two practices who also answers for a service and waits for a call-back",
    worksFor: [
      [brookStreet, { isDoctor: true }, PARTNER_RIGHTS],
      [castleHill, { isDoctor: true }, PARTNER_RIGHTS],
      [paediatrics, { isSpecialist: true }],
    ],
  },
  assistant: {
    name: ["Tom", "Weaver", "Practice Nurse"],
    shows: "a GP's assistant",
    worksFor: [[abbeyLane, { isDoctorAssistant: true }]],
  },
  specialist: {
    name: ["Samuel", "Osei", "Consultant"],
    about: {
      qualification: "MBBS, FRCP",
      professionalIdType: "GMC",
      professionalId: "0000101",
      profile: "<p>Inflammatory skin disease and dermoscopy. Clinics on Tuesdays and Thursdays.</p>",
    },
    shows: "a specialist, with a smart card for one role",
    worksFor: [[dermatology, { isSpecialist: true }]],
    rights: ["canUseExperimentalFeatures"],
    smartCard: { number: "555000000001", uuid: randomToken(), roles: [clinician] },
  },
  smartcard: {
    name: ["Ines", "Moreau", "Consultant"],
    about: {
      qualification: "MD, MRCP",
      professionalIdType: "GMC",
      professionalId: "0000102",
      profile: "<p>Heart failure and valve disease.</p>",
    },
    shows: "a specialist whose service keeps the rota, with a smart card for several roles",
    worksFor: [[cardiology, { isSpecialist: true, roleIds: [CONSULTANT.id] }]],
    smartCard: { number: "555000000002", uuid: randomToken(), roles: [clinician, clerk, elsewhere] },
  },
  secretary: {
    name: ["Ruth", "Calloway", "Medical Secretary"],
    shows: "a secretary without any right at her service, with a smart card without a role and not linked yet",
    worksFor: [[dermatology, { isSecretary: true }]],
    smartCard: { number: "555000000003", roles: [] },
  },
  manager: {
    name: ["Nadia", "Rahman", "Service Manager"],
    shows: "a service manager with every right",
    worksFor: [[dermatology, { isAdmin: true }, SERVICE_RIGHTS]],
  },
  practice: {
    name: ["Colin", "Baxter", "Practice Manager"],
    shows: "a practice manager with every right",
    worksFor: [[abbeyLane, { isAdmin: true }, PRACTICE_RIGHTS]],
  },
  admin: {
    name: ["Grace", "Lindqvist", "Regional Administrator"],
    shows: "an administrator of many organisations and of the system",
    rights: ["canManageSystemPractices", "canReportUsage"],
    worksFor: [
      [abbeyLane, { isAdmin: true }, PRACTICE_RIGHTS],
      [brookStreet, { isAdmin: true }, PRACTICE_RIGHTS],
      [castleHill, { isAdmin: true }, PRACTICE_RIGHTS],
      [dermatology, { isAdmin: true }, SERVICE_RIGHTS],
      [cardiology, { isAdmin: true }, SERVICE_RIGHTS],
      [northmoor, { isAdmin: true }],
      [eastvale, { isAdmin: true }],
    ],
  },
  system: {
    name: ["Victor", "Almeida", "System Administrator"],
    shows: "an administrator of the system alone",
    rights: [
      "canAdministerSystem",
      "canManageSystemPractices",
      "canManageSystemUsers",
      "canManageReportConfig",
      "canDeleteCase",
      "canReportUsage",
    ],
  },
  twostep: {
    name: ["Hannah", "Keller", "GP"],
    shows: "signs in with an access code",
    worksFor: [[abbeyLane, { isDoctor: true }]],
    twoStep: true,
    phoneNumber: "07700900200",
  },
  newphone: {
    name: ["Oliver", "Finch", "GP"],
    shows: "has no phone number yet",
    worksFor: [[abbeyLane, { isDoctor: true }]],
    phoneNumber: null,
  },
  unassigned: { name: ["Maya", "Sorensen"], shows: "belongs to no organisation" },
  forgetful: {
    name: ["Peter", "Novak", "GP"],
    shows: "has a mail for a new password",
    worksFor: [[brookStreet, { isDoctor: true }]],
  },
  former: { name: ["Edith", "Marlow"], shows: "has a disabled account", barred: "accountDisabled" },
  newterms: {
    name: ["Beatrice", "Holloway", "GP"],
    shows: "has not accepted the new terms of use",
    worksFor: [[abbeyLane, { isDoctor: true }]],
    acceptedTerms: false,
  },
  locum: {
    name: ["Sofia", "Marin", "Locum GP"],
    shows: "a GP with one draft and one booking",
    worksFor: [[abbeyLane, { isDoctor: true }]],
  },
  registrar: {
    name: ["Callum", "Reid", "GP Registrar"],
    shows: "a GP whose only case waits for an answer",
    worksFor: [[abbeyLane, { isDoctor: true }]],
  },
  salaried: {
    name: ["Rhys", "Morgan", "Salaried GP"],
    shows: "a GP whose reports go to the patients' own practices",
    worksFor: [[daleEnd, { isDoctor: true }]],
  },
  caller: {
    name: ["Nina", "Falk", "GP"],
    shows: "a GP who is talking to a specialist",
    worksFor: [[brookStreet, { isDoctor: true }]],
  },
  oncall: {
    name: ["Dev", "Anand", "Consultant"],
    shows: "a specialist who is in a call",
    worksFor: [[gastroenterology, { isSpecialist: true }]],
  },
  colleague: {
    name: ["Leila", "Haddad", "Consultant"],
    about: {
      qualification: "MBChB, MRCP (Derm)",
      professionalIdType: "GMC",
      professionalId: "0000103",
      profile: "<p>Skin cancer and skin surgery. Also sees children.</p>",
    },
    shows: "a specialist who shares an inbox with Samuel Osei, and is off call",
    worksFor: [[dermatology, { isSpecialist: true }]],
  },
  castlehill: {
    name: ["Fiona", "Drummond", "GP"],
    shows: "a GP who often asks the dermatologists",
    worksFor: [[castleHill, { isDoctor: true }]],
  },
  daleend: {
    name: ["Imran", "Sheikh", "GP Partner"],
    shows: "another one, of a different practice",
    worksFor: [[daleEnd, { isDoctor: true }]],
  },
  triage: {
    name: ["Morag", "Lennox", "Specialist Nurse"],
    shows: "a specialist whose service sees the cases of another one first, and adds files to its reports",
    worksFor: [[neurology, { isSpecialist: true }]],
  },
  headaches: {
    name: ["Karim", "Nasser", "Specialist Nurse"],
    shows: "a colleague of Morag Lennox, who shares out cases with her",
    worksFor: [[neurology, { isSpecialist: true }]],
  },
  seizures: {
    name: ["Elin", "Strand", "Registrar"],
    shows: "another one, who is the service's secretary as well",
    worksFor: [[neurology, { isSpecialist: true, isSecretary: true }]],
  },
  roving: {
    name: ["Jonas", "Weller", "Registrar"],
    shows: "a specialist who plans his time for several services, one of which has given him no role",
    worksFor: [
      [gastroenterology, { isSpecialist: true }],
      [respiratory, { isSpecialist: true }],
      [endocrinology, { isSpecialist: true }],
    ],
  },
  directorate: {
    name: ["Helen", "Marsh", "Directorate Manager"],
    shows: "a manager of two services, one with two roles and one with a single one",
    worksFor: [cardiology, endocrinology].map((service) => [service, { isAdmin: true }, SERVICE_RIGHTS]),
  },
  viewer: {
    name: ["Ellis", "Grant", "Operations Manager"],
    shows: "sees a service's people and files, and changes nothing",
    worksFor: [[dermatology, {}, { canRead: true }]],
  },
  analyst: {
    name: ["Priya", "Desai", "Data Analyst"],
    shows: "sees a service's figures alone",
    worksFor: [[dermatology, {}, { canReport: true }]],
  },
  booking: {
    name: ["Gareth", "Pugh", "Booking Clerk"],
    shows: "works a service's referrals through e-RS alone",
    worksFor: [[dermatology, {}, { canBookErs: true }]],
  },
  lead: {
    name: ["Tomas", "Varga", "Clinical Lead"],
    shows: "a specialist who administers his service as well",
    worksFor: [[dermatology, { isSpecialist: true, isAdmin: true }]],
  },
  locked: {
    name: ["Wendy", "Foster", "Specialist Nurse"],
    shows: "a specialist whose account is locked until a manager unlocks it",
    worksFor: [[dermatology, { isSpecialist: true }]],
    isLocked: true,
  },
  invited: {
    name: ["Omar", "Farouk", "Registrar"],
    shows: "a specialist of two services who has a mail to set up his account",
    worksFor: [
      [dermatology, { isSpecialist: true }],
      [cardiology, { isSpecialist: true, roleIds: [REGISTRAR.id] }],
    ],
    phoneNumber: null,
    account: "invited",
  },
  created: {
    name: ["Clara", "Jensen", "Registrar"],
    shows: "a specialist whom nobody has invited yet",
    worksFor: [[dermatology, { isSpecialist: true }]],
    phoneNumber: null,
    account: "not invited",
  },
  deputy: {
    name: ["Owen", "Price", "Deputy Service Manager"],
    shows: "another manager with every right, who has a smart card for two roles",
    worksFor: [[dermatology, { isAdmin: true }, SERVICE_RIGHTS]],
    smartCard: { number: "555000000004", uuid: randomToken(), roles: [clerk, clinician] },
  },
  eyecentre: {
    name: ["Judith", "Lowe", "Clinic Manager"],
    shows: "a manager of a service outside the system, which gets its cases by e-mail",
    worksFor: [[ophthalmology, { isAdmin: true }, SERVICE_RIGHTS]],
  },
  newcomer: {
    name: ["Lena", "Abbott"],
    shows: "a GP who has a mail to set up her account",
    worksFor: [[abbeyLane, { isDoctor: true }]],
    phoneNumber: "07700900100",
    account: "invited",
  },
  valves: {
    name: ["Ravi", "Menon", "Consultant"],
    shows: "a colleague of Ines Moreau on weekdays, who pauses twice a day",
    worksFor: [[cardiology, { isSpecialist: true, roleIds: [CONSULTANT.id] }]],
  },
  rhythm: {
    name: ["Naomi", "Okafor", "Consultant"],
    shows: "another one, who is off duty today and whom the roster to import puts on duty",
    worksFor: [[cardiology, { isSpecialist: true, roleIds: [CONSULTANT.id] }]],
  },
  away: {
    name: ["Agnes", "Whitford", "Consultant"],
    shows: "another one, who is on holiday",
    worksFor: [[cardiology, { isSpecialist: true, roleIds: [CONSULTANT.id] }]],
  },
  evenings: {
    name: ["Felix", "Okafor", "Registrar"],
    shows: "a registrar who takes over in the evening, and shares a surname",
    worksFor: [[cardiology, { isSpecialist: true, roleIds: [REGISTRAR.id] }]],
  },
  nights: {
    name: ["Hugo", "Lindahl", "Registrar"],
    shows: "another one, for the early hours",
    worksFor: [[cardiology, { isSpecialist: true, roleIds: [REGISTRAR.id] }]],
  },
  ...HAEMATOLOGY_PEOPLE,
  ...PRACTICE_PEOPLE,
  ...SALTMARSH_PEOPLE,
  ...ADMINISTRATION_PEOPLE,
  diabetes: {
    name: ["Mireille", "Aubert", "Consultant"],
    shows: "the specialist who answers for the endocrinologists",
    worksFor: [[endocrinology, { isSpecialist: true, roleIds: [DIABETOLOGIST.id] }]],
  },
  bones: {
    name: ["Arno", "Bekker", "Consultant"],
    shows: "the specialist who answers for the orthopaedic surgeons",
    worksFor: [[orthopaedics, { isSpecialist: true }]],
  },
};

/**
 * The order counts: signInHelp takes the first answer as the year and the second as the pet.
 * Swapping the two, or putting another question in front, would make the help text name the wrong
 * answers.
 */
const SECURITY_QUESTIONS = [
  { question: "Which year did you graduate from university?", answer: "1999" },
  { question: "What is the name of your first pet?", answer: "Rex" },
];

/**
 * A plain key gets the demo domain appended, while one that already contains an @ is used as it
 * stands. That lets a person in the table have a sign-in name of another domain, and still be
 * found by demoPerson with the same key.
 */
export const usernameOf = (who: string) => (who.includes("@") ? who : `${who}@vornalix.test`);

/**
 * Walks through the table in its order and creates each person before anything that refers to
 * them: memberships, then departures, then the invitation. The order of the table matters as well,
 * since a person's place in it decides the phone number they get by default.
 */
export function addPeople(state: State): void {
  // Works on a deep copy, so that whatever the state later changes in a person's details does not
  // reach PEOPLE, which signIns goes on reading and another call would start from.
  const people = Object.entries(structuredClone(PEOPLE));
  for (const [index, [who, described]] of people.entries()) {
    // Splits what only the demonstration knows from what is stored. Whatever is not named here,
    // such as rights, smartCard, twoStep or barred, stays in details and is passed on unchanged,
    // so a new field that is no part of a person's stored details has to be taken out on this
    // line. That is why shows is picked although it is not used.
    const { name, about, shows: _shows, account, isLocked, worksFor = [], hasLeft = [], ...details } = described;
    const [firstName, surname, introduction] = name;
    // Either value of account, invited or not, leaves the person without a password hash and
    // without security questions, as they have yet to set these up. The default phone number ends
    // in 101 plus the index: the third entry, index 2, gets 103. Because details is spread last, a
    // number in the table wins over the default, and so does an explicit null, which is how
    // someone ends up with no phone. Inserting an entry shifts the default numbers of those after
    // it.
    const person = state.people.add(usernameOf(who), account ? undefined : PASSWORD_HASH, {
      profile: { firstName, surname, introduction, ...about },
      phoneNumber: `07700900${101 + index}`,
      securityQuestions: account ? [] : structuredClone(SECURITY_QUESTIONS),
      passwordLock: new PasswordLock(isLocked ? Number.POSITIVE_INFINITY : undefined),
      ...details,
    });
    // Each entry is spread into organisation, roles and rights. The rights may be left out, and
    // then no third argument is passed; empty roles with some rights are possible too, as for
    // someone who may only see figures.
    for (const membership of worksFor) state.memberships.add(person, ...membership);
    // Runs after the memberships are added, because whoever has left an organisation is listed
    // under worksFor as well: the membership is made first and then retired.
    for (const organisation of hasLeft) state.memberships.retire(person, organisation);
    // Those marked "not invited" stop here, with an account but no invitation.
    if (account === "invited") invite(state, person);
  }
  // Has to wait until the loop is done, since demoPerson throws for somebody who has not been
  // added yet.
  state.accountLinks.sendReset(usernameOf("forgetful"), demoPerson(state, "forgetful"));
}

/** Whoever has many organisations is led to the one of their earlier sign-ins. */
export function addSignIns(state: State): void {
  // The choice of organisation is made within a session, so one is started for the administrator,
  // pointed at the second of their three practices, and ended again. Ending it leaves the choice
  // as something from an earlier sign-in and not a session still open.
  const earlier = state.sessions.start(demoPerson(state, "admin"));
  workFor(state, earlier, "practices", brookStreet.id);
  state.sessions.end(earlier);
}

/**
 * Takes a key of the table or a full sign-in name, as usernameOf does. A misspelt key, or a call
 * before addPeople, throws here with the key in the message, so that callers can rely on getting a
 * person and need no check of their own.
 */
export function demoPerson({ people }: State, who: string): Person {
  const person = people.named(usernameOf(who));
  if (!person) throw new Error(`The demonstration has no "${who}".`);
  return person;
}

/** Each shows another side of the system, and all of it. */
const SIDES = ["referrer", "letters", "practice", "specialist", "manager", "commissioner", "admin", "system"];

/**
 * Lists everyone in the table, including the people spread in from other modules, and leaves out
 * the job title, the third part of the name. isSide marks the few whom signInHelp prints; a name
 * in SIDES that matches no key has no effect.
 */
export const signIns = () =>
  Object.entries(PEOPLE).map(([who, { name, shows }]) => ({
    username: usernameOf(who),
    fullname: `${name[0]} ${name[1]}`,
    shows,
    isSide: SIDES.includes(who),
  }));

/**
 * Builds the text from the constants that addPeople uses, so password, answers and names cannot
 * drift from the accounts.
 */
export function signInHelp(): string {
  const [year, pet] = SECURITY_QUESTIONS.map(({ answer }) => answer);
  // Filtering keeps the order of the table, not that of SIDES: "letters" stands second in SIDES,
  // yet is printed after "system", because its entry is spread in further down.
  const sides = signIns().filter(({ isSide }) => isSide);
  // Names are padded to 30 characters so that the descriptions line up. A name of 24 characters,
  // as "specialist" gets, is followed by 6 spaces; one of 30 or more is not cut, but runs straight
  // into its description.
  return [
    `Everybody's password is "${PASSWORD}", and the security answers are ${year} and ${pet}.`,
    ...sides.map(({ username, shows }) => `  ${username.padEnd(30)}${shows}`),
  ].join("\n");
}
