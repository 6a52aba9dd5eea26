import { setTimeout } from "node:timers/promises";
import type { FastifyInstance, FastifyReply } from "fastify";
import type {
  HospitalTieMessageConfig,
  TieMessageType,
  TieSendAnswer,
  TieSettings,
} from "../../../src/js/common/records/administration/HospitalTieMessageConfig";
import { texts } from "../../fields";
import { isOutdated } from "../../recordVersion";
import {
  describeEngine,
  ENGINE_FIELDS,
  type EngineSettings,
  saveEngine,
} from "../../state/administration/hospitalMessages/engines";
import { type TypedPatient, trialMessage } from "../../state/administration/hospitalMessages/messages";
import { sendByHand } from "../../state/administration/hospitalMessages/sending";
import { preview, tryWithCase, tryWithPatient } from "../../state/administration/hospitalMessages/trials";
import { describeHospital, findHospitals, hospitalWithId } from "../../state/administration/hospitals";
import { demandSystemRight } from "../../state/administration/systemRights";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** How hospitals' integration engines hear of their cases. */
export function hospitalMessageRoutes(app: FastifyInstance, state: State): void {
  app.addHook("onRequest", async ({ session }) => demandSystemRight(session.person, "canAdministerSystem"));

  app.get("/api/admin/allHospitals", () => {
    const hospitals = findHospitals(state, "").filter(({ removed }) => !removed);
    return { items: hospitals.map((hospital) => describeHospital(state, hospital)) };
  });

  app.get("/api/admin/getHospitalTieMessageConfig/:hospitalId", ({ params }): HospitalTieMessageConfig => {
    return describeEngine(state, hospitalWithId(state, texts(params, "hospitalId").hospitalId));
  });

  app.post(
    "/api/admin/saveHospitalTieMessageConfig/:hospitalId",
    (request, reply): FastifyReply | HospitalTieMessageConfig => {
      const { params, body, session } = request;
      const hospital = hospitalWithId(state, texts(params, "hospitalId").hospitalId);
      const stored = describeEngine(state, hospital);
      if (isOutdated(request, stored)) return reply.code(412).send(stored);
      saveEngine(state, hospital, engineIn(body), texts(body, "sendEmail").sendEmail === "true");
      state.journal.record({ event: "tie_integration_config_update", person: session.person, engine: { hospital } });
      return describeEngine(state, hospital);
    },
  );

  app.get(
    "/api/admin/sendTieMessage/:caseId/:msgType/:hospitalId/:immediately",
    ({ params, session }): TieSendAnswer => {
      const { caseId, hospitalId, immediately } = texts(params, "caseId", "hospitalId", "immediately");
      const message = { caseId, type: typeIn(params), isAtOnce: immediately === "true", by: session.person };
      return sendByHand(state, hospitalWithId(state, hospitalId), message);
    },
  );

  app.post(
    "/api/admin/sendTestTieMessage/:nhsNumber/:ip/:port/:msgType/:caseId/:requireLogin",
    async ({ params, body }): Promise<TieSendAnswer> => {
      const given = texts(params, "caseId", "nhsNumber", "ip", "port");
      const type = typeIn(params);
      const address = { ip: orNothing(given.ip), port: orNothing(given.port) };
      const patient = { ...patientIn(body), nhsNumber: orNothing(given.nhsNumber) };
      await setTimeout(state.connectionTime);
      const caseId = orNothing(given.caseId);
      return caseId || isNobody(patient)
        ? tryWithCase(state, caseId, type, address)
        : tryWithPatient(state, patient, type, address);
    },
  );

  /** A window of its own shows it. */
  app.get("/api/admin/showTieMessage/:caseId/:msgType", ({ params }, reply): FastifyReply => {
    const type = typeIn(params);
    const { caseId } = texts(params, "caseId");
    const text = preview(state, caseId, type);
    return reply
      .code(text ? 200 : 404)
      .type("text/plain; charset=utf-8")
      .send(text ?? `There is no message ${type} of case ${caseId}.`);
  });

  app.post("/api/admin/showMessageByParams", ({ body }): { content: string } | { error: string } => {
    const typed = patientIn(body);
    if (isNobody(typed)) return { error: "Nothing was typed about the patient." };
    return { content: trialMessage(typeIn(body), typed) };
  });
}

/** Paths have a place for everything: what is not given comes as this word. */
const orNothing = (segment: string): string => (segment === "undefined" ? "" : segment);

function typeIn(fields: unknown): TieMessageType {
  const { msgType } = texts(fields, "msgType");
  if (msgType !== "T02" && msgType !== "T06") throw new Refusal(400, "There is no such type of message.");
  return msgType;
}

const patientIn = (body: unknown): TypedPatient =>
  texts(body, "nhsNumber", "firstName", "surname", "dob", "gender", "postalCode", "odsCode");

const isNobody = (patient: TypedPatient): boolean => Object.values(patient).every((text) => !text);

const ATTACHMENT_TYPES: TieSettings["attachmentType"][] = ["", "THUMBNAIL", "HYPERLINK"];

/** Whether the hospital has confirmed them is nothing that a form could say. */
function engineIn(body: unknown): EngineSettings {
  const { available, paused, requireLoginToSeeAttachment, attachmentType, ...typed } = texts(body, ...ENGINE_FIELDS);
  return {
    ...typed,
    available: available === "true",
    paused: paused ? paused === "true" : null,
    attachmentType: ATTACHMENT_TYPES.find((type) => type === attachmentType) ?? "",
    ...(requireLoginToSeeAttachment && { requireLoginToSeeAttachment: requireLoginToSeeAttachment === "true" }),
  };
}
