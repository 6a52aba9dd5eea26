import type { FastifyInstance } from "fastify";
import type { FoundPractice } from "../../../src/js/common/records/cases/ReportDestination";
import { textList, texts } from "../../fields";
import { isSecureAddress } from "../../state/cases/caseMails";
import type { State } from "../../state/State";

export function reportDestinationRoutes(app: FastifyInstance, { organisations }: State): void {
  for (const [name, kind] of [
    ["GPPractice", "practice"],
    ["Trust", "trust"],
  ] as const) {
    app.get(`/api/reference/organisation/${name}`, ({ query }): FoundPractice[] => {
      const { name: keyword, mailbox } = texts(query, "name", "mailbox");
      return organisations
        .search(kind, keyword)
        .filter(({ reportEmailAddress }) => mailbox !== "true" || reportEmailAddress)
        .map(({ id, name, address, reportEmailAddress }) => ({ id, name, address, mailbox: reportEmailAddress }));
    });
  }

  /** A referral by e-mail needs somewhere for the answer to go, too. */
  app.post("/consultation/verifySecureEmails", ({ body }) => {
    const { practiceId, selectedPracticeId } = texts(body, "practiceId", "selectedPracticeId");
    const receivers = [practiceId, selectedPracticeId].map((id) => organisations.find({ kind: "practice", id: +id }));
    if (!receivers.some((practice) => practice?.reportEmailAddress)) {
      return { success: false, message: "missing practice email" };
    }
    const isSecure = textList(body, "emails").every(isSecureAddress);
    return isSecure ? { success: true } : { success: false, message: "invalid email" };
  });
}
