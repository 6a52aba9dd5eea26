/*
 * Helps to choose where a report goes: it searches practices and trusts by name, and checks before
 * a referral by e-mail that the answer can be delivered and the addresses may be used. Both work
 * on the organisations in the state and change nothing.
 */
import type { FastifyInstance } from "fastify";
import type { FoundPractice } from "../../../src/js/common/records/cases/ReportDestination";
import { textList, texts } from "../../fields";
import { takesReferrals } from "../../state/cases/referralAddresses";
import type { State } from "../../state/State";

export function reportDestinationRoutes(app: FastifyInstance, state: State): void {
  const { organisations, services } = state;
  for (const [name, kind] of [
    ["GPPractice", "practice"],
    ["Trust", "trust"],
  ] as const) {
    // Both kinds share this handler and differ in path and kind alone. Organisations without an
    // address for reports are left out when mailbox is the word true; otherwise they are listed
    // with their mailbox undefined.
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
    // The ids come as text and are turned into numbers, an empty one into 0. One practice with an
    // address is enough.
    const receivers = [practiceId, selectedPracticeId].map((id) => organisations.find({ kind: "practice", id: +id }));
    if (!receivers.some((practice) => practice?.reportEmailAddress)) {
      return { success: false, message: "missing practice email" };
    }
    // Each address must be accepted; with no addresses this check passes.
    const isAllowed = textList(body, "emails").every((address) => takesReferrals(state, services.list(), address));
    return isAllowed ? { success: true } : { success: false, message: "invalid email" };
  });
}
