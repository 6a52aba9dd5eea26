import type { FastifyInstance, FastifyRequest } from "fastify";
import { texts } from "../../fields";

type Change<Managing> = (managing: Managing, userId: string, body: unknown) => void;

/** Adds what managers may do about the people of an organisation, each with the id of the person whom its path names. */
export function personChanges<Managing>(
  app: FastifyInstance,
  organisationPath: string,
  managingIn: (request: FastifyRequest) => Managing,
) {
  return (method: "POST" | "DELETE", path: string, change: Change<Managing>): void => {
    app.route({
      method,
      url: organisationPath + path,
      handler(request: FastifyRequest) {
        change(managingIn(request), texts(request.params, "userId").userId, request.body);
        return { success: true };
      },
    });
  };
}
