/*
 * Finds the service that a path names, checks what the person asking may do with it, and serves
 * the routes for the service's description, roles and clinicians. managingIn is the common
 * entrance, also for other route modules: it returns the state, the manager and the service
 * together, ready for the functions that change something. Routes that change roles answer with a
 * new description, made after the change.
 */
import type { FastifyInstance, FastifyRequest } from "fastify";
import { choicesIn, texts } from "../../fields";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { describeManaged, type ManagedService } from "../../state/services/managedService";
import { noting } from "../../state/services/serviceChanges";
import { type Managing, type Standing, serviceManagedBy } from "../../state/services/servicePeople";
import { addRole, giveRoles, removeRole } from "../../state/services/serviceRoles";
import { specialistsAt } from "../../state/services/specialists";

export const SERVICE_PATH = "/api/admin/hospitals/:hospitalId/departments/:serviceId";

/** Whoever asks has one of these rights for the service in the path. */
export function managingIn(state: State, { session, params }: FastifyRequest, ...standings: Standing[]): Managing {
  const { person: manager } = session;
  // serviceIdIn runs first, as an argument, so a service under the wrong hospital is answered with
  // 404 before any rights are considered.
  return { state, manager, service: serviceManagedBy(state, manager, serviceIdIn(state, params), ...standings) };
}

/** Some paths name the hospital, too. */
function serviceIdIn({ services }: State, params: unknown): string {
  const { hospitalId, serviceId } = texts(params, "hospitalId", "serviceId");
  // A path without a hospital skips this check. For an unknown service the comparison is
  // "undefined" against, say, "1", so it is refused as well.
  const isElsewhere = hospitalId && String(services.withId(Number(serviceId))?.hospitalId) !== hospitalId;
  if (isElsewhere) throw new Refusal(404, "The hospital has no such service.");
  return serviceId;
}

/** A service as its managers see it, and its roles. */
export function managedServiceRoutes(app: FastifyInstance, state: State): void {
  const describe = (viewer: Person, params: unknown): ManagedService =>
    describeManaged(state, viewer, serviceIdIn(state, params));

  app.get(SERVICE_PATH, ({ session: { person }, params }) => describe(person, params));

  /** With the services that they pay for. */
  app.get(`${SERVICE_PATH}/ccgs`, (request) => {
    // Called just for its refusal; the result isn't needed, as the list covers the services of all
    // hospitals.
    managingIn(state, request, "canManageConfiguration");
    // A service without ccgIds yields undefined here and is left out.
    const paidBy = (ccgId: number) => state.services.list().filter(({ ccgIds }) => ccgIds?.includes(ccgId));
    return {
      ccgs: state.organisations.ccgs().map(({ id, name }) => ({
        id,
        name,
        hospitalDepartments: paidBy(id).map((service) => ({
          id: service.id,
          name: service.name,
          hospitalName: service.hospitalName,
        })),
      })),
    };
  });

  app.get("/api/admin/service/clinicians/:serviceId", (request) => {
    const { service } = managingIn(state, request, "canRead");
    return specialistsAt(state, service).map(({ id, fullname }) => ({ id, fullname }));
  });

  app.post(`${SERVICE_PATH}/roles`, (request) => {
    const { name, callAssignmentOrder, callDescription } = texts(
      request.body,
      ...(["name", "callAssignmentOrder", "callDescription"] as const),
    );
    const managing = managingIn(state, request, "canWrite");
    // An order that is empty or not a number becomes 0, so "abc" gives 0 and "3" gives 3. An empty
    // description is stored as null.
    const role = {
      name: name.trim(),
      callAssignmentOrder: Number(callAssignmentOrder) || 0,
      callDescription: callDescription || null,
    };
    // The change is passed as a function, so that noting can act before and after it. The
    // description must follow, or it would show the old roles.
    noting(managing, () => addRole(managing, role));
    return describe(request.session.person, request.params);
  });

  app.delete(`${SERVICE_PATH}/roles/:roleId`, (request) => {
    const managing = managingIn(state, request, "canWrite");
    noting(managing, () => removeRole(managing, texts(request.params, "roleId").roleId));
    return describe(request.session.person, request.params);
  });

  app.post(`${SERVICE_PATH}/specialists/:userId/roles`, (request) => {
    const roleIds = choicesIn(request.body, "roles");
    giveRoles(managingIn(state, request, "canWrite"), texts(request.params, "userId").userId, roleIds);
    return describe(request.session.person, request.params);
  });
}
