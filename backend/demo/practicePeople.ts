/*
 * Describes demo people as plain data, which people.ts spreads into its own table and addPeople
 * then turns into accounts. The keys become sign-in names, so they share one namespace with the
 * entries there: a key used twice keeps only the later description. Most people here differ in
 * just one respect, a role, a right or the state of their account, so that the effect of each can
 * be seen side by side.
 */
import { ORGANISATIONS } from "./organisations";
import { type DemoPerson, PRACTICE_RIGHTS } from "./personParts";

/**
 * Somebody who has left granaryRoad is listed there under both worksFor and hasLeft, since
 * addPeople first adds the membership and then retires it. The two secretaries hold the same right
 * over drafts; only one has the isDoctorAssistant role as well, and that is the difference between
 * them.
 */
const { abbeyLane, granaryRoad, heronWay } = ORGANISATIONS;

/**
 * Fills the about part of a person, which addPeople merges into the profile; qualification and
 * profile text stay unset. The number is a string so that its leading zeros survive: "0000201" as
 * a number would shrink to 201.
 */
const gmc = (professionalId: string) => ({ professionalIdType: "GMC", professionalId });

/** Two practices whose managers may each do something else, and the people whom they look after. */
export const PRACTICE_PEOPLE: Record<string, DemoPerson> = {
  granary: {
    name: ["Mara", "Whitlock", "Practice Manager"],
    shows: "a practice manager with every right",
    worksFor: [[granaryRoad, { isAdmin: true }, PRACTICE_RIGHTS]],
  },
  group: {
    name: ["Desmond", "Achebe", "Group Manager"],
    shows: "a manager of two practices, with every right at both",
    worksFor: [granaryRoad, heronWay].map((practice) => [practice, { isAdmin: true }, PRACTICE_RIGHTS]),
  },
  reception: {
    name: ["Shirin", "Tehrani", "Reception Lead"],
    shows: "sees a practice's people and services, and changes nothing",
    worksFor: [[granaryRoad, { isAdmin: true }, { canRead: true }]],
  },
  figures: {
    name: ["Alasdair", "Munro", "Business Analyst"],
    shows: "sees a practice's figures alone",
    worksFor: [[granaryRoad, { isAdmin: true }, { canReport: true }]],
  },
  letters: {
    name: ["Bridget", "Lonergan", "Medical Secretary"],
    shows: "a practice's secretary, who finishes the GPs' drafts and sends cases for them",
    worksFor: [[granaryRoad, { isDoctorAssistant: true }, { canManageDraftCases: true }]],
  },
  typist: {
    name: ["Pavel", "Horak", "Medical Secretary"],
    shows: "another one, who sends no cases for others",
    worksFor: [[granaryRoad, {}, { canManageDraftCases: true }]],
  },
  granarygp: {
    name: ["Yasmin", "Qureshi", "GP"],
    about: gmc("0000201"),
    shows: "a GP whose practice has secretaries and an inbox",
    worksFor: [[granaryRoad, { isDoctor: true }]],
  },
  granarypartner: {
    name: ["Edmund", "Thorne", "GP Partner"],
    about: gmc("0000202"),
    shows: "a colleague of hers, who administers their practice as well",
    worksFor: [[granaryRoad, { isDoctor: true, isAdmin: true }, { canRead: true, canWrite: true, canReport: true }]],
  },
  lockedgp: {
    name: ["Ingrid", "Solberg", "Salaried GP"],
    about: gmc("0000203"),
    shows: "another one, who is locked out until a manager unlocks her",
    worksFor: [[granaryRoad, { isDoctor: true }]],
    isLocked: true,
  },
  invitedgp: {
    name: ["Mateo", "Ferrer", "GP Registrar"],
    shows: "another one, who has a mail to set up his account",
    worksFor: [[granaryRoad, { isDoctor: true }]],
    phoneNumber: null,
    account: "invited",
  },
  uninvitedgp: {
    name: ["Siobhan", "Keane", "GP Registrar"],
    shows: "another one, whom nobody has invited yet",
    worksFor: [[granaryRoad, { isDoctor: true }]],
    phoneNumber: null,
    account: "not invited",
  },
  formergp: {
    name: ["Walter", "Ashdown", "Locum GP"],
    about: gmc("0000204"),
    shows: "has left one practice for another",
    worksFor: [
      [granaryRoad, { isDoctor: true }],
      [heronWay, { isDoctor: true }],
    ],
    hasLeft: [granaryRoad],
  },
  herongp: {
    name: ["Chidi", "Eze", "GP"],
    about: gmc("0000205"),
    shows: "a GP of the second practice of Desmond Achebe",
    worksFor: [[heronWay, { isDoctor: true }]],
  },
  questionnaires: {
    name: ["Tilda", "Rowe", "Practice Nurse"],
    shows: "designs a practice's questionnaires, and does nothing else there",
    worksFor: [[abbeyLane, { isAdmin: true }, { canConfigureReferralForms: true }]],
  },
};
