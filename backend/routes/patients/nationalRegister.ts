/*
 * Answers questions to the patient register, either by number or by personal details. Each route
 * checks the right of the session's person before it touches the register, and refuses with 403
 * otherwise. Asking by number needs looksUpNumber, while both searches by details share
 * demandSearch.
 */
import type { FastifyInstance } from "fastify";
import type { PdsAnswer } from "../../../src/js/common/records/patients/PdsPatient";
import { texts } from "../../fields";
import { seesPatients } from "../../state/cases/caseAccess";
import type { Demographics } from "../../state/patients/nationalRegister";
import { describePerson, lookUpPatient } from "../../state/patients/patientLookUp";
import { looksUpNumber, searchesRegister } from "../../state/patients/registerAccess";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

const TOO_MANY = 5;

export function nationalRegisterRoutes(app: FastifyInstance, state: State): void {
  app.get("/pds/getPatientDetailsByNHSNumber", ({ session, query }): PdsAnswer => {
    const { nhsNumber, dob } = texts(query, "nhsNumber", "dob");
    if (!looksUpNumber(state, session.person, nhsNumber)) throw new Refusal(403, "You read no case of this patient.");
    const id = Number(session.current.currentPracticeId);
    // Without a membership in the session's current practice, or without the right to see patients
    // there, practice is undefined and the look-up goes on without one.
    const { organisation } = state.memberships.find(session.person, { kind: "practice", id }) ?? {};
    const practice = organisation && seesPatients(state, session.person, organisation) ? organisation : undefined;
    return lookUpPatient(state, practice, nhsNumber, dob);
  });

  app.get("/pds/findPatients", ({ session, query }) => {
    demandSearch(session.person);
    const found = state.register.search(demographicsIn(query), texts(query, "fuzzy").fuzzy === "true");
    // Five matches are still listed; six give just the flag, with nothing about the people found.
    if (found.length > TOO_MANY) return { multiple_matches: true };
    return { patients: found.map(describePerson), nhsNumber: found.length === 1 ? found[0]?.nhsNumber : undefined };
  });

  app.get("/pds/getNHSNumber", ({ session, query }) => {
    demandSearch(session.person);
    // A second match is enough to withhold the number, so it is given for exactly one match.
    const [found, another] = state.register.search(demographicsIn(query), false);
    return { nhsNumber: another ? undefined : found?.nhsNumber };
  });

  function demandSearch(person: Person): void {
    if (!searchesRegister(state, person)) throw new Refusal(403, "You do not ask about patients.");
  }
}

function demographicsIn(query: unknown): Demographics {
  return texts(query, "firstName", "surname", "dob", "gender", "email", "phone");
}
