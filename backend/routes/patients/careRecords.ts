/*
 * Answers requests for a patient's care record. The patient is found for the signed-in person
 * first, and only then is the section read, within the range that start and end give.
 */
import type { FastifyInstance } from "fastify";
import type { CareRecordAnswer } from "../../../src/js/common/records/patients/CareRecordAnswer";
import { texts } from "../../fields";
import { patientOfRecord, readCareRecord } from "../../state/patients/careRecords";
import type { State } from "../../state/State";

export function careRecordRoutes(app: FastifyInstance, state: State): void {
  app.post("/api/gpc/carerecord", ({ session: { person }, body }): CareRecordAnswer => {
    const patient = patientOfRecord(state, person, texts(body, "patientRecordId").patientRecordId);
    return readCareRecord(state, patient, texts(body, "code", "display", "start", "end"));
  });
}
