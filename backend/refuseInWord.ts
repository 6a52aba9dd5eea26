import type { FastifyReply } from "fastify";

/** For refusals that the client tells apart by their words alone. */
export const refuseInWord = (reply: FastifyReply, word: string): FastifyReply =>
  reply.code(400).type("text/plain").send(word);
