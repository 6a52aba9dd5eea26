/*
 * Describes the demo people around one service, keyed by the name under which the demo cases look
 * them up, so a renamed key has to be changed there too. Each entry pairs an organisation with a
 * role and, for some, with extra rights; those rights are what sets the manager, the clerk, the
 * auditor and the observer apart. The smart cards get their uuid from randomToken when the module
 * loads, so it is not the same after a restart.
 */
import { randomToken } from "../state/secrets";
import { ORGANISATIONS, SERVICES } from "./organisations";
import { clerk, type DemoPerson, SERVICE_RIGHTS } from "./personParts";

/**
 * The asking side: just one person works here, and the others all belong to the service that
 * answers.
 */
const { fernhill } = ORGANISATIONS;
/**
 * The second service is for the one specialist who answers for both, which gives a person with two
 * memberships.
 */
const { haematology, vascularSurgery } = SERVICES;

/** A service whose managers may each do something else, and the GP who asks it. */
export const HAEMATOLOGY_PEOPLE: Record<string, DemoPerson> = {
  fernhill: {
    name: ["Lydia", "Marchetti", "GP"],
    shows: "a GP who asks the haematologists",
    worksFor: [[fernhill, { isDoctor: true }]],
  },
  haematologist: {
    name: ["Ewan", "Sinclair", "Consultant"],
    shows: "a specialist whose manager finds and moves his cases",
    worksFor: [[haematology, { isSpecialist: true }]],
  },
  clots: {
    name: ["Rosa", "Delgado", "Consultant"],
    shows: "a colleague of his, who answers for the vascular surgeons as well",
    worksFor: [
      [haematology, { isSpecialist: true }],
      [vascularSurgery, { isSpecialist: true }],
    ],
  },
  anaemia: {
    name: ["Bilal", "Hussain", "Specialist Nurse"],
    shows: "another one",
    worksFor: [[haematology, { isSpecialist: true }]],
  },
  inbox: {
    name: ["Frances", "Oyelaran", "Service Manager"],
    shows: "their manager with every right, who has a smart card",
    worksFor: [[haematology, { isAdmin: true }, SERVICE_RIGHTS]],
    smartCard: { number: "555000000005", uuid: randomToken(), roles: [clerk] },
  },
  releases: {
    name: ["Dylan", "Morris", "Referrals Clerk"],
    shows: "releases their cases to e-RS, and has a smart card",
    worksFor: [[haematology, {}, { canBookErs: true }]],
    smartCard: { number: "555000000006", uuid: randomToken(), roles: [clerk] },
  },
  auditor: {
    name: ["Petra", "Lang", "Information Governance Officer"],
    shows: "reads who did what with their cases, and nothing else",
    worksFor: [[haematology, {}, { canRead: true }]],
  },
  observer: {
    name: ["Simon", "Achterberg", "Assistant Manager"],
    shows: "sees all that their manager sees, and moves no case",
    worksFor: [[haematology, {}, { ...SERVICE_RIGHTS, canRead: true }]],
  },
  "helpdesk@staff.vornalix.test": {
    name: ["Judy", "Farrell", "Support"],
    shows: "of the support staff, who see no patient's name in e-RS lists",
    worksFor: [[haematology, {}, { canRead: true, canReport: true, canBookErs: true }]],
    smartCard: { number: "555000000007", uuid: randomToken(), roles: [clerk] },
  },
};
