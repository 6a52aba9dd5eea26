import type { State } from "../State";
import type { Case } from "./Case";
import { hasReferrer } from "./caseAccess";
import { tellPractices } from "./unseenDrafts";

/**
 * What clinicians had not read when they left, and what came for them later, if it did not reach the practice's mailbox:
 * nobody else there looks for it.
 */
export function tellOfUnreadReports(state: State): void {
  const news = state.cases.list().filter((each) => {
    const { exchange } = each;
    const { toldInstead } = exchange;
    exchange.toldInstead = exchange.isUnread && !hasReferrer(state, each) ? exchange.reports.at(-1) : undefined;
    return !each.training && exchange.toldInstead && exchange.toldInstead !== toldInstead;
  });
  const reports = news.filter((each) => !isLostReferral(each));
  tellPractices(state, reports, (practice) => ({
    subject: "Reports that nobody has read",
    beginning: `Reports have come to clinicians of ${practice} who can't read them any more:`,
    end: 'Please have a colleague read them. Under "Practice Inbox", search for the number of each.',
  }));
  tellPractices(state, news.filter(isLostReferral), (practice) => ({
    subject: "Referrals that have not arrived",
    beginning: `Referrals by clinicians of ${practice} who can't see to them any more have not arrived:`,
    end: 'Please have a colleague refer the patients again. Under "Practice Inbox", search for the number of each case.',
  }));
}

/** A service outside the system sends no report: what is unread there is that its mail was not delivered. */
const isLostReferral = ({ exchange }: Case): boolean => exchange.externalEmails.length > 0;
