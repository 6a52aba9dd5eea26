import type { Id } from "../../common/records/people/UserRecord";
import { path } from "../../common/utils/server/path";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { Holding } from "../../common/utils/store/holding";
import type { ServicePageState } from "../store";

type ServiceIds = { hospitalId: Id; serviceId: Id };

/** The service that the page works for, once that is known. */
export function managedService({ currentState }: Pick<HandlerContext, "currentState">): ServiceIds | undefined {
  const user = currentState().get("user");
  const hospitalId = user.get("currentManagingHospitalId");
  const serviceId = user.get("currentManagingServiceId");
  return hospitalId && serviceId ? { hospitalId, serviceId } : undefined;
}

/** All that the page keeps of it. */
export const serviceState = ({ currentState }: Pick<HandlerContext, "currentState">) =>
  currentState<ServicePageState>().get("service");

/** Its record, once the server has told it. */
export const selectedService = (context: Pick<HandlerContext, "currentState">) => serviceState(context).get("selected");

/** On the server a service is a department of its hospital. */
export const serviceAddress = ({ hospitalId, serviceId }: ServiceIds): string =>
  path`/api/admin/hospitals/${hospitalId}/departments/${serviceId}`;

/** For what can only be done once the page knows its service. */
export function ownServiceAddress(context: Pick<HandlerContext, "currentState">): string {
  const ids = managedService(context);
  if (!ids) throw new Error("The page works for no service");
  return serviceAddress(ids);
}

/** A service as the server's requests name it. */
export type Department = { hospitalId: Id; departmentId: Id };

export const departmentOf = (service: Holding<{ id: Id; hospitalId: Id }>): Department => ({
  hospitalId: service.get("hospitalId"),
  departmentId: service.get("id"),
});

export const departmentAddress = ({ hospitalId, departmentId }: Department): string =>
  serviceAddress({ hospitalId, serviceId: departmentId });
