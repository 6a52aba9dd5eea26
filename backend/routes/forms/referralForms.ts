/*
 * Connects HTTP requests to the state functions that create, save, copy, delete, import, export
 * and switch referral forms. Services and practices share their handlers: addForms is given
 * functions that find the owner and the copy target in a request, addUse the change to carry out.
 * Except for the export, each request looks up its service or practice again under RIGHT before
 * anything changes. The routes keep no state of their own, and handlers that only change something
 * answer with a plain success.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import { isUpload, texts } from "../../fields";
import { type FormOwner, practiceWithForms, serviceWithForms } from "../../state/forms/FormOwner";
import { type FormUse, switchQuestionnaire, switchUse } from "../../state/forms/formUses";
import { copyForm, createForm, deleteForm, exportForm, importForm, saveForm } from "../../state/forms/referralForms";
import type { Person } from "../../state/people/people";
import { practiceManagedBy } from "../../state/practices/managedPractice";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { noting } from "../../state/services/serviceChanges";
import { serviceManagedBy } from "../../state/services/servicePeople";
import { nodesIn, triageHubIn } from "../../state/services/serviceTree";
import { MAX_FORM_BYTES, sendFile } from "../../uploads";
import { managedPracticeIn, PRACTICE_PATH } from "../practices/practices";
import { managingIn, SERVICE_PATH } from "../services/managedServices";

const RIGHT = "canConfigureReferralForms";

/** What services ask referrers and specialists, and practices their patients. */
export function referralFormRoutes(app: FastifyInstance, state: State): void {
  const { services } = state;
  // Both lookups take the whole request, so they suit only routes whose path names the service or
  // practice. An id that comes in a body goes through serviceOf or practiceOf instead.
  const managedIn = (request: FastifyRequest) => managingIn(state, request, RIGHT);
  const practiceIn = (request: FastifyRequest) => managedPracticeIn(state, request, RIGHT);

  /** Whose forms the person designs, by an id that no path names. */
  const serviceOf = (manager: Person, id: string): FormOwner =>
    serviceWithForms({ state, manager, service: serviceManagedBy(state, manager, id, RIGHT) });
  const practiceOf = (manager: Person, id: string): FormOwner =>
    practiceWithForms(state, practiceManagedBy(state, manager, id, RIGHT));

  // Passed on as a value in the next line, so it has to be initialised before addForms is called.
  const serviceIn = (request: FastifyRequest) => serviceWithForms(managedIn(request));
  // The target of a copy comes from the body and is looked up under the same right as the source.
  // Somebody who manages only one of the two services can't copy between them.
  addForms(SERVICE_PATH, serviceIn, ({ session, body }) => serviceOf(session.person, idIn(body, "toDepartmentId")));
  addForms(
    PRACTICE_PATH,
    (request) => practiceWithForms(state, practiceIn(request)),
    ({ session, body }) => practiceOf(session.person, idIn(body, "toPracticeId")),
  );
  // Only services get this second address. It creates a form exactly as the plain forms address
  // does, from the owner and the name.
  app.post(`${SERVICE_PATH}/specialistForms`, (request) => create(serviceIn(request), request));

  function addForms(
    path: string,
    ownerIn: (request: FastifyRequest) => FormOwner,
    targetIn: (request: FastifyRequest) => FormOwner,
  ): void {
    app.post(`${path}/forms`, (request) => create(ownerIn(request), request));

    // New pictures come inside the form.
    app.post(`${path}/forms/:formId`, { bodyLimit: MAX_FORM_BYTES }, (request) => {
      saveForm(services, ownerIn(request), formIdIn(request), request.body);
      return { success: true };
    });

    app.delete(`${path}/forms/:formId`, (request) => {
      deleteForm(ownerIn(request), formIdIn(request));
      return { success: true };
    });

    app.post(`${path}/forms/:formId/copy`, (request) => {
      // Arguments are evaluated from left to right, so the source owner is looked up before the
      // target. A refusal for either comes before copyForm runs, and nothing is copied.
      copyForm(services, ownerIn(request), formIdIn(request), targetIn(request));
      return { success: true };
    });
  }

  // The handlers registered above use this constant before its line, which works because they run
  // only when a request arrives, after this function has finished.
  const create = (owner: FormOwner, { body }: FastifyRequest) => createForm(services, owner, texts(body, "name").name);

  app.post("/api/admin/departments/importForm", ({ session: { person }, body }) => {
    const { departmentId, practiceId, name } = texts(body, "departmentId", "practiceId", "name");
    const { file } = body as { file?: unknown };
    // Checked before the owner is looked up: a request without a file gets 400, whoever sends it.
    if (!isUpload(file)) throw new Refusal(400, "There is no file.");
    // A practice id wins if both ids are sent. The department id counts only when the practice id
    // is empty.
    const owner = practiceId ? practiceOf(person, practiceId) : serviceOf(person, departmentId);
    return { newForm: importForm(services, owner, name, file) };
  });

  addUse(SERVICE_PATH, (request, use) => {
    const managing = managedIn(request);
    // The service is found before noting starts, so a refused lookup never reaches it. Only the
    // switch itself runs inside.
    noting(managing, () => switchUse(managing, use));
  });
  addUse(`${SERVICE_PATH}/pathways/:pathwayId`, (request, use) => {
    const managing = managedIn(request);
    // The pathway is searched within the managed service, not by its id alone.
    const node = nodesIn(managing, texts(request.params, "pathwayId").pathwayId);
    noting(managing, () => switchUse(managing, use, node));
  });
  addUse(`${SERVICE_PATH}/pathways/:pathwayId/triagehubs/:triageHubId`, (request, use) => {
    const managing = managedIn(request);
    const { pathwayId, triageHubId } = texts(request.params, "pathwayId", "triageHubId");
    const node = triageHubIn(managing, pathwayId, triageHubId);
    noting(managing, () => switchUse(managing, use, node));
  });
  addUse(PRACTICE_PATH, (request, use) => switchQuestionnaire(state, practiceIn(request), use));

  // One handler serves both methods, and the method carries the meaning: POST gives isUsed true,
  // DELETE gives false. The form's type and id come from the path.
  function addUse(path: string, change: (request: FastifyRequest, use: FormUse) => void): void {
    app.route({
      method: ["POST", "DELETE"],
      url: `${path}/:formType/:formId/usage`,
      handler(request: FastifyRequest) {
        change(request, { ...texts(request.params, "formType", "formId"), isUsed: request.method === "POST" });
        return { success: true };
      },
    });
  }
}

/** In a window of its own: a refusal is read there, too. */
export function formExportRoutes(app: FastifyInstance, state: State): void {
  // The path names no owner, so the session's person goes to exportForm together with the form id.
  app.get("/api/admin/exportReferralForm/:formId", (request, reply) =>
    sendFile(reply, exportForm(state, request.session.person, formIdIn(request))),
  );
}

const formIdIn = ({ params }: FastifyRequest): string => texts(params, "formId").formId;

/** A number, or its text. */
const idIn = (body: unknown, name: string): string => String((body as Record<string, unknown>)[name]);
