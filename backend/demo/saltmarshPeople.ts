/*
 * Describes the staff of the rheumatology and sleep services and of three practices, as plain data
 * under the short names by which the stories look people up. An entry in worksFor joins a service
 * or practice with what the person is there and, where needed, with rights. To the compiler the
 * keys are any strings, so a renamed one goes unnoticed until demoPerson is asked for it. Those
 * who have retired, left or lost their account look like active staff here: addSaltmarshCases ends
 * their work after their cases have been told.
 */
import { ORGANISATIONS, SERVICES } from "./organisations";
import { type DemoPerson, SERVICE_RIGHTS } from "./personParts";

const { lighthouse, quayside, seafarers } = ORGANISATIONS;
/**
 * Sleep Medicine defines no roles, so its specialists are listed without roleIds, unlike those of
 * Rheumatology.
 */
const { rheumatology, sleepMedicine } = SERVICES;

/**
 * The same numbers as the ids of the roles in saltmarshServices, written out a second time, so
 * both places have to change together. The urgent hub for hot joints and the hours around the
 * clock are tied to the first role alone; the nurse has no part in them.
 */
const [RHEUMATOLOGIST, NURSE] = [1301, 1302];

/** Those who have seen many cases, and their managers, who see the figures. */
export const SALTMARSH_PEOPLE: Record<string, DemoPerson> = {
  "rheumatology.manager@nhs.net": {
    name: ["Odette", "Fairburn", "Service Manager"],
    shows: "a service manager whose figures tell of seven months; her datasets may name patients",
    worksFor: [
      [rheumatology, { isAdmin: true }, SERVICE_RIGHTS],
      [sleepMedicine, { isAdmin: true }, SERVICE_RIGHTS],
    ],
  },
  performance: {
    name: ["Kofi", "Mensah", "Performance Analyst"],
    shows: "sees a service's figures alone, and no patient's NHS number",
    worksFor: [[rheumatology, {}, { canReport: true }]],
  },
  joints: {
    name: ["Helena", "Voss", "Consultant Rheumatologist"],
    shows: "a specialist who answers most of their cases",
    worksFor: [[rheumatology, { isSpecialist: true, roleIds: [RHEUMATOLOGIST] }]],
  },
  spine: {
    name: ["Ravi", "Menon", "Consultant Rheumatologist"],
    shows: "a colleague of hers",
    worksFor: [[rheumatology, { isSpecialist: true, roleIds: [RHEUMATOLOGIST] }]],
  },
  gout: {
    name: ["Siân", "Prosser", "Specialist Nurse"],
    shows: "another one, who also answers for the sleep clinic",
    worksFor: [
      [rheumatology, { isSpecialist: true, roleIds: [NURSE] }],
      [sleepMedicine, { isSpecialist: true }],
    ],
  },
  sleep: {
    name: ["Anton", "Lindgren", "Consultant"],
    shows: "the specialist of a service without opening hours",
    worksFor: [[sleepMedicine, { isSpecialist: true }]],
  },
  retiredjoints: {
    name: ["Gerald", "Pym", "Consultant Rheumatologist"],
    shows: "has retired; his cases still count",
    worksFor: [[rheumatology, { isSpecialist: true, roleIds: [RHEUMATOLOGIST] }]],
  },
  archivedjoints: {
    name: ["Ursula", "Brandt", "Locum Consultant"],
    shows: "whose account is closed; her cases still count",
    worksFor: [[rheumatology, { isSpecialist: true, roleIds: [RHEUMATOLOGIST] }]],
  },
  quayside: {
    name: ["Phoebe", "Strand", "Practice Manager"],
    shows: "a practice manager whose figures tell of seven months",
    worksFor: [[quayside, { isAdmin: true }, { canRead: true, canWrite: true, canReport: true }]],
  },
  quaygp: {
    name: ["Niall", "Corrigan", "GP"],
    shows: "a GP who asks the rheumatologists",
    worksFor: [[quayside, { isDoctor: true }]],
  },
  quaypartner: {
    name: ["Beatrix", "Lamb", "GP Partner"],
    shows: "a colleague of his",
    worksFor: [[quayside, { isDoctor: true }]],
  },
  formerquaygp: {
    name: ["Rufus", "Hale", "Locum GP"],
    shows: "has left the practice; his cases still count",
    worksFor: [[quayside, { isDoctor: true }]],
  },
  seafarersgp: {
    name: ["Ilse", "de Groot", "GP"],
    shows: "a GP of another practice in the same house",
    worksFor: [[seafarers, { isDoctor: true }]],
  },
  lighthousegp: {
    name: ["Tariq", "Siddiqui", "GP"],
    shows: "a GP of a third one, who asks often",
    worksFor: [[lighthouse, { isDoctor: true }]],
  },
};
