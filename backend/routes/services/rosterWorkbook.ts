/*
 * Answers one address with the demo roster as a spreadsheet named roster.xlsx, awaiting its bytes
 * on each request and looking at neither query nor session.
 */
import type { FastifyInstance } from "fastify";
import { rosterWorkbook } from "../../demo/rosterWorkbook";
import { sendFile } from "../../uploads";

const WORKBOOK = "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet";

/** To be imported by the manager of Cardiology. */
export function rosterWorkbookRoutes(app: FastifyInstance): void {
  app.get("/demo/roster.xlsx", async (_request, reply) =>
    sendFile(reply, { name: "roster.xlsx", type: WORKBOOK, bytes: await rosterWorkbook() }),
  );
}
