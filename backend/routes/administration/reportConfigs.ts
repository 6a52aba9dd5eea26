/*
 * Registers the routes with which administrators look up, save, remove and send the reports that
 * go out by the calendar, and two that try out an upload. A hook demands the right
 * `canManageReportConfig` ahead of these routes, so the handlers don't check it again. A handler
 * reads its texts from the body, finds a job in `reportJobs` and leaves the work to the state's
 * functions; longer lists are cut into pages by `describePage`. What changes or sends a job runs
 * inside `answerTo`, which turns a refusal into an ordinary answer.
 */
import { setTimeout as pass } from "node:timers/promises";
import type { FastifyInstance, FastifyReply } from "fastify";
import { textList, texts } from "../../fields";
import { describePage } from "../../paging";
import { isOutdated } from "../../recordVersion";
import { describeAgreement } from "../../state/administration/reports/agreements";
import { describeJob } from "../../state/administration/reports/describeJob";
import { removeJob, saveJob } from "../../state/administration/reports/jobs";
import { changesOfReports, findGroups, findJobs, managersOfReports } from "../../state/administration/reports/lists";
import { describeRun, sendByHand } from "../../state/administration/reports/runs";
import { passwordOf, SFTP_HOST } from "../../state/administration/reports/sftp";
import { demandSystemRight } from "../../state/administration/systemRights";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { changePageOf } from "./changeLogs";

/** Reports that are made and sent by the calendar. */
export function reportConfigRoutes(app: FastifyInstance, state: State): void {
  const { reportJobs } = state;
  app.addHook("onRequest", async ({ session }) => demandSystemRight(session.person, "canManageReportConfig"));

  app.post("/api/admin/reportConfigs", ({ body }) => {
    const jobs = findJobs(state, {
      ...texts(body, "includePatient", "lastFrom", "lastTo", "nextFrom", "nextTo"),
      reportType: textList(body, "reportType"),
      dateType: textList(body, "dateType"),
      ccgIds: textList(body, "ccgIds"),
    });
    return describePage(body, jobs, (job) => describeJob(state, job));
  });

  app.post("/api/admin/searchCcgs", ({ body }) => ({ ccgs: findGroups(state, texts(body, "searchKey").searchKey) }));

  app.post("/api/admin/reportConfigRecords", ({ body }) => {
    const { runs } = reportJobs.withId(texts(body, "reportConfigId").reportConfigId);
    // `toReversed` makes a copy, so the pages start at the end of the list while the job's own
    // `runs` keep their order.
    const { items: records, count } = describePage(body, runs.toReversed(), describeRun);
    return { records, count };
  });

  app.post("/api/admin/reportConfigEmails", ({ body }) => {
    const { agreements } = reportJobs.withId(texts(body, "reportConfigId").reportConfigId);
    return { reportConfigEmails: agreements.map(describeAgreement) };
  });

  app.post("/api/admin/saveReportConfig", (request, reply): FastifyReply | Verdict => {
    const { session, body } = request;
    const { id } = texts(body, "id");
    // An id that matches no job is no error here: `former` stays undefined, the version check is
    // skipped, and `saveJob` gets the id as it came.
    const former = reportJobs.list().find((job) => String(job.id) === id);
    const stored = former && describeJob(state, former);
    // This has to come before the save. An outdated client gets the stored job with status 412,
    // and nothing is overwritten.
    if (stored && isOutdated(request, stored)) return reply.code(412).send(stored);
    return answerTo(() => saveJob(state, session.person, id, body));
  });

  // The job is looked up inside the callback, so a refusal thrown by the lookup becomes an answer
  // as well.
  app.post("/api/admin/removeReportConfig", ({ session, body }) =>
    answerTo(() => removeJob(state, session.person, reportJobs.withId(texts(body, "id").id))),
  );

  app.post("/api/admin/sendByReportConfig", ({ body }) =>
    answerTo(() => sendByHand(state, reportJobs.withId(texts(body, "id").id))),
  );

  app.post("/api/admin/resendReportConfigByRecord", ({ body }) => {
    const { id, reportConfigId } = texts(body, "id", "reportConfigId");
    return answerTo(() => sendByHand(state, reportJobs.withId(reportConfigId), id));
  });

  app.post("/api/admin/systemRecordsByType", ({ body }) => {
    const { type } = body as { type?: unknown };
    // Thrown outside `answerTo`, so this refusal leaves the handler as an error instead of a
    // `Verdict`.
    if (type !== "Report") throw new Refusal(404, "There is no such log.");
    return changePageOf(body, changesOfReports(state), managersOfReports(state));
  });

  app.post("/nhsMesh/testUpload", async ({ body }) => {
    await pass(state.connectionTime);
    const { mailboxId, workflowId } = texts(body, "mailboxId", "workflowId");
    return { success: state.meshQueue.mailboxes.has(mailboxId) && workflowId !== "" };
  });

  app.post("/sftpTest/upload", async ({ body }) => {
    await pass(state.connectionTime);
    const login = texts(body, "sftpIp", "sftpPort", "sftpUsername", "sftpPwd");
    // The chain yields the first empty part or else what `passwordOf` returns, hence `Boolean`
    // below. Without a port or a username, `passwordOf` isn't called.
    const isWhole = login.sftpPort && login.sftpUsername && passwordOf(login, reportJobs.list());
    return { success: login.sftpIp === SFTP_HOST && Boolean(isWhole) };
  });
}

type Verdict = { success: boolean; message?: string; error?: string };

/** The client reads a refusal where it expects the answer to each request: one in `error`, the others in `message`. */
function answerTo(change: () => void): Verdict {
  // The change must be synchronous: a promise that is rejected later would slip past this `try`,
  // and the answer would already be a success.
  try {
    change();
    return { success: true };
  } catch (refusal) {
    // Only a `Refusal` is an answer for the client. Other errors go on to Fastify instead of
    // passing for a refused change.
    if (!(refusal instanceof Refusal)) throw refusal;
    return { success: false, message: refusal.message, error: refusal.message };
  }
}
