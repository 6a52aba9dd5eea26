/*
 * Builds a fresh State and fills it by calling the demonstration's add functions one after
 * another. They return nothing to each other: what one adds, a later one finds again in the shared
 * state. That makes the order matter, with organisations, people and patients ahead of the cases,
 * and cases ahead of the functions that search them. A function moved too early may throw for a
 * missing patient, or skip its entries without a word.
 */
import { State } from "../state/State";
import { addAdministeredCases } from "./administrationCases";
import { addAnsweredCases } from "./answeredCases";
import { addBookings } from "./bookings";
import { addCardiologyRoster } from "./cardiologyRoster";
import { addCareRecords } from "./careRecords";
import { addCasesToAnswer } from "./casesToAnswer";
import { addCorrespondence } from "./correspondence";
import { addEastvalePatients } from "./eastvalePatients";
import { addErsCases } from "./ersCases";
import { addErsReferenceData } from "./ersReferenceData";
import { addFernhillPatients } from "./fernhillPatients";
import { addGranaryCases } from "./granaryCases";
import { addGranaryDrafts } from "./granaryDrafts";
import { addGranaryPatients } from "./granaryPatients";
import { addHaematologyCases } from "./haematologyCases";
import { addHospitalMessages } from "./hospitalMessages";
import { addIntermediateCases } from "./intermediateCases";
import { addLearning } from "./learning";
import { addOrganisations } from "./organisations";
import {
  addCasesElsewhere,
  addColleaguesCases,
  addDrafts,
  addOutstandingCases,
  addSharedCases,
  addUnusualCases,
} from "./otherCases";
import { addPatientFiles } from "./patientFiles";
import { addPatientLinks } from "./patientLinks";
import { addPatients } from "./patients";
import { addPeople, addSignIns } from "./people";
import { addReferrals } from "./referrals";
import { addReferredPatients } from "./referredPatients";
import { addRegister } from "./register";
import { addRota } from "./rota";
import { addSaltmarshCases } from "./saltmarshCases";
import { addSaltmarshPatients } from "./saltmarshPatients";
import { addScheduledReports } from "./scheduledReports";
import { addServices } from "./services";
import { addSharedInbox } from "./sharedInbox";
import { addSpecialistsCases } from "./specialistsCases";
import { addTerms } from "./terms";
import { addTransferOfCare } from "./transferOfCare";

/** What a fresh start shows. */
export function demoState(): State {
  const state = new State();
  addTerms(state);
  // Comes before the services, because withOwnForms lets the first holder of a form keep its id
  // and copies the form for whoever is added later.
  addOrganisations(state);
  addServices(state);
  addPeople(state);
  addCardiologyRoster(state);
  addRota(state);
  addRegister(state);
  addPatients(state);
  addEastvalePatients(state);
  addCareRecords(state);
  addReferrals(state);
  addErsReferenceData(state);
  // Needs the patients above: a file whose patient is not found is left out silently.
  addPatientFiles(state);
  addSignIns(state);
  addAnsweredCases(state);
  addSharedCases(state);
  addUnusualCases(state);
  addCasesElsewhere(state);
  addOutstandingCases(state);
  addDrafts(state);
  addBookings(state);
  addColleaguesCases(state);
  addSpecialistsCases(state);
  addSharedInbox(state);
  addCasesToAnswer(state);
  addIntermediateCases(state);
  // Walks the list of cases to give each questionnaire its link, and looks for a reported case to
  // share, so the cases above must exist by now.
  addPatientLinks(state);
  addCorrespondence(state);
  // Notes are attached to answered cases that are already in the state; without them there is
  // nothing to reflect on.
  addLearning(state);
  addFernhillPatients(state);
  addHaematologyCases(state);
  addErsCases(state);
  addReferredPatients(state);
  addGranaryPatients(state);
  addGranaryCases(state);
  addGranaryDrafts(state);
  addSaltmarshPatients(state);
  addSaltmarshCases(state);
  addAdministeredCases(state);
  addHospitalMessages(state);
  addTransferOfCare(state);
  addScheduledReports(state);
  return state;
}
