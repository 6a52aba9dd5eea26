/*
 * Holds plain data: a table of demonstration people under short keys, with nothing run beyond
 * looking up four organisations. An entry gives a name in three parts (first name, surname, job
 * title) and a sentence on what the person shows. What the person may do comes from system-wide
 * rights, from worksFor, or from both, as with the commissioner. Each worksFor item is a tuple of
 * an organisation, the roles held there and, for two people, permissions as a third element.
 * Optional fields such as isLocked, barred, account and phoneNumber set apart the colleagues at
 * the practice that has just begun.
 */
import { ORGANISATIONS } from "./organisations";
import type { DemoPerson } from "./personParts";

/**
 * Taken out once, when the module loads, so the entries below refer to the same organisation
 * objects as ORGANISATIONS and not to copies of them. Five people share tanneryYard, which makes
 * them colleagues; the other three organisations have one person each in this table. Moving
 * somebody to another practice means changing the first element of the worksFor tuple.
 */
const { northmoor, orchardRow, tanneryYard, upperVale } = ORGANISATIONS;

/** Administrators of the system who may each do one thing, and a practice whose people are each in another state. */
export const ADMINISTRATION_PEOPLE: Record<string, DemoPerson> = {
  everything: {
    name: ["Ingrid", "Solberg", "System Administrator"],
    shows: "administers the system, and nothing by a right of its own",
    rights: ["canAdministerSystem"],
  },
  users: {
    name: ["Malcolm", "Pryce", "User Support"],
    shows: "looks after all users, and gives nobody rights in the system",
    rights: ["canManageSystemUsers"],
  },
  grants: {
    name: ["Thandiwe", "Nkosi", "Access Manager"],
    shows: "looks after all users, and gives them rights in the system",
    rights: ["canManageSystemUsers", "canGrantPermission"],
  },
  organisations: {
    name: ["Leonard", "Birch", "Deployment Manager"],
    shows: "looks after all practices and hospitals",
    rights: ["canManageSystemPractices"],
  },
  deletions: {
    name: ["Camille", "Rousseau", "Data Protection Officer"],
    shows: "deletes cases",
    rights: ["canDeleteCase"],
  },
  reporting: {
    name: ["Gareth", "Vaughan", "Reporting Manager"],
    shows: "sets up the reports that are sent by the calendar",
    rights: ["canManageReportConfig"],
  },
  usage: {
    name: ["Astrid", "Falk", "Analyst"],
    shows: "reads how much the system is used",
    rights: ["canReportUsage"],
  },
  uppervale: {
    name: ["Rosalind", "Keane", "Commissioning Manager"],
    shows: "a manager of a commissioning group",
    worksFor: [[upperVale, { isAdmin: true }]],
  },
  tannerygp: {
    name: ["Dominic", "Ferrars", "GP Partner"],
    shows: "a GP of a practice that has just begun, which he manages as well",
    worksFor: [[tanneryYard, { isDoctor: true, isAdmin: true }, { canRead: true, canWrite: true, canReport: true }]],
  },
  tannerylocked: {
    name: ["Keira", "Donnelly", "GP"],
    shows: "a colleague of his whose account is locked",
    worksFor: [[tanneryYard, { isDoctor: true }]],
    isLocked: true,
  },
  tanneryleaver: {
    name: ["Walter", "Ames", "GP"],
    shows: "another one, whose account is disabled",
    worksFor: [[tanneryYard, { isDoctor: true }]],
    barred: "accountDisabled",
  },
  tanneryinvited: {
    name: ["Noor", "Jahangir", "GP Registrar"],
    shows: "another one, who is reminded of setting up her account",
    worksFor: [[tanneryYard, { isDoctor: true }]],
    phoneNumber: null,
    account: "invited",
    isReminded: true,
  },
  tannerynew: {
    name: ["Elliot", "Crane", "Medical Secretary"],
    shows: "a secretary whom nobody has invited yet",
    worksFor: [[tanneryYard, {}, { canManageDraftCases: true }]],
    phoneNumber: null,
    account: "not invited",
  },
  orchardgp: {
    name: ["Saskia", "Brandt", "GP"],
    shows: "a GP of the practice next to it",
    worksFor: [[orchardRow, { isDoctor: true }]],
  },
  commissioner: {
    name: ["Marguerite", "Hallam", "Director of Commissioning"],
    shows: "a manager of a commissioning group, who administers the system as well",
    worksFor: [[northmoor, { isAdmin: true }]],
    rights: ["canAdministerSystem"],
  },
};
