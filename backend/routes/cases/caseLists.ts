/*
 * Answers the requests for lists of cases, calls and bookings and for the counters. The query's
 * texts become a filter, the list functions of the state pick what fits the signed-in person and
 * their desk, and just the page that was asked for is described, while the count is that of the
 * whole list. A specialist who asks for outstanding or unclaimed cases gets the start of the
 * shared inbox in the same answer, and a route of its own pages on through it.
 */
import dayjs from "dayjs";
import customParseFormat from "dayjs/plugin/customParseFormat.js";
import type { FastifyInstance } from "fastify";
import type { BookingEntry } from "../../../src/js/common/records/calls/BookingEntry";
import type { CaseCounters } from "../../../src/js/common/records/cases/CaseCounters";
import type { CaseListAnswer } from "../../../src/js/common/records/cases/CaseListAnswer";
import type { CaseListEntry } from "../../../src/js/common/records/cases/CaseRecord";
import { deskOf } from "../../askingPage";
import { texts } from "../../fields";
import { pageIn } from "../../paging";
import { describeBooking } from "../../state/calls/bookingEntry";
import type { Case } from "../../state/cases/Case";
import { countCases, type Desk, listBookings, listCalls, listCases, type Period } from "../../state/cases/caseLists";
import { describeCase } from "../../state/cases/caseRecord";
import { describeForSpecialists } from "../../state/cases/specialistRecord";
import type { Person } from "../../state/people/people";
import type { State } from "../../state/State";

// dayjs heeds a format only with this plugin, so it has to be in place before windowIn parses.
dayjs.extend(customParseFormat);

const WINDOW_TIME = "YYYY-MM-DD-HHmm";
const SHARED_INBOX_PAGE = 20;
const WITH_SHARED_INBOX: Period[] = ["outstanding", "unclaimed"];
/**
 * The order decides when several flags are "true": with both outstanding and drafts set,
 * outstanding is listed.
 */
const PERIOD_FLAGS = ["outstanding", "unclaimed", "drafts", "missingOutcomes"] as const satisfies Period[];

export function caseListRoutes(app: FastifyInstance, state: State): void {
  const describe = (person: Person, cases: Case[], desk: Desk) =>
    cases.map((each) => (desk === "specialist" ? describeForSpecialists : describeCase)(state, person, each));

  app.get("/consultation", (request): CaseListAnswer<CaseListEntry | BookingEntry> => {
    const { query } = request;
    const { person } = request.session;
    const { bookings, ...fields } = texts(query, "bookings", "to", "global", "type", ...PERIOD_FLAGS);
    const desk = deskOf(request);
    const page = pageIn(query);
    // An end of the window makes this a list of calls, whatever bookings or period flags say; a
    // start alone doesn't.
    if (fields.to) {
      const calls = listCalls(state, person, desk, windowIn(query));
      return { cases: describe(person, page(calls), desk), count: calls.length };
    }
    const training = includesTraining(query);
    if (bookings === "true") {
      const slots = listBookings(state, person, desk, training);
      return { cases: page(slots).map((slot) => describeBooking(state, person, slot)), count: slots.length };
    }

    // A flag counts only as the text "true". With none, the completed cases are listed, so
    // "completed" needs no flag.
    const period: Period = PERIOD_FLAGS.find((flag) => fields[flag] === "true") ?? "completed";
    const filter = { desk, period, training, type: fields.type, global: fields.global === "true" };
    const cases = listCases(state, person, filter);
    return {
      cases: describe(person, page(cases), desk),
      count: cases.length,
      ...(desk === "specialist" && WITH_SHARED_INBOX.includes(period) && sharedInbox(person, {})),
    };
  });

  app.get("/api/specialist/shareInboxPagingData", ({ session, query }) => {
    // The offset alone is handed on, so the client can't choose another page size here.
    const { unclaimedCases, unclaimedCount } = sharedInbox(session.person, texts(query, "offset"));
    return { items: unclaimedCases, count: unclaimedCount };
  });

  app.get("/user/stats", (request): CaseCounters => {
    return countCases(state, request.session.person, deskOf(request), includesTraining(request.query));
  });

  function sharedInbox(person: Person, query: unknown) {
    // This filter is independent of the one in the request, so the count stays that of the whole
    // inbox, training included.
    const filter = { desk: "specialist", period: "unclaimed", training: true, type: "", global: true } as const;
    const cases = listCases(state, person, filter);
    const shown = pageIn(query, SHARED_INBOX_PAGE)(cases);
    return { unclaimedCases: describe(person, shown, "specialist"), unclaimedCount: cases.length };
  }
}

/** Without a choice they are listed. */
const includesTraining = (query: unknown) => texts(query, "training").training !== "false";

function windowIn(query: unknown) {
  const { from, to, inProgress } = texts(query, "from", "to", "inProgress");
  // Strict parsing takes "2031-05-04-0930" as half past nine in the server's time zone; text of
  // another shape becomes NaN. A missing start is therefore kept as undefined and not parsed.
  const time = (text: string) => dayjs(text, WINDOW_TIME, true).valueOf();
  return { from: from ? time(from) : undefined, to: time(to), inProgress: inProgress === "true" };
}
