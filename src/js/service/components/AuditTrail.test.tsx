/*
 * Renders the two audit trails in a browser and checks which page, days and search words their
 * requests carry. A small wrapper connects each trail to the store, `openPart` mounts it with
 * prepared answers, and `asked` reduces the recorded requests to the fields that matter. The date
 * is faked because the days in the requests are reckoned from today. Expected lists hold every
 * request since opening, so they also prove which actions send nothing.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { failure } from "../../common/actions/fixture";
import type { StoreProps } from "../../common/immutable-store";
import type { AuditRecord } from "../../common/records/cases/AuditRecord";
import { loadOf } from "../../common/reducers/loads";
import { ADDRESS, CARDIOLOGY } from "../actions/fixture";
import { openPart } from "../containers/fixture";
import { ErsAuditTrailTab } from "../containers/ServiceErsOutbox/ErsAuditTrailTab";
import { InboxAuditTrail } from "../containers/ServiceSharedInbox/InboxAuditTrail";
import type { ServicePageState } from "../store";

type Props = StoreProps<ServicePageState>;

/**
 * The inbox keeps its list under caseLogsParams, whereas the trail of referrals below reads
 * `audits` from the service directly; their loads have different names too.
 */
const InboxTab = ({ store, dispatch }: Props) => (
  <InboxAuditTrail
    audits={store.get("service").get("caseLogsParams").get("audits")}
    load={loadOf(store, "caseAudits")}
    user={store.get("user")}
    dispatch={dispatch}
  />
);
const ErsTab = ({ store, dispatch }: Props) => (
  <ErsAuditTrailTab audits={store.get("service").get("audits")} load={loadOf(store, "audits")} dispatch={dispatch} />
);

/**
 * Given fields replace the usual ones whole: a `user` with just a full name has no e-mail address.
 */
const auditOf = (fields: Partial<AuditRecord>): AuditRecord => ({
  id: 7,
  level: "info",
  dateCreated: new Date(2024, 2, 5, 14, 5, 9).getTime(),
  user: { fullname: "Ann Bell", email: "ann@nhs.test" },
  event: "summarise_case",
  payload: {},
  ...fields,
});

const service = { [`get ${ADDRESS}`]: { department: { ...CARDIOLOGY, canManageConfiguration: true } } };
/**
 * Without an exact match, the name "3" could also find other buttons that have a 3 in their name.
 */
const button = (name: string) => page.getByRole("button", { name, exact: true });

/** Of the requests for the list, what tells one from the others. */
const asked = (sent: () => [string, unknown][]) =>
  sent().map(([, fields]) => {
    // A field that a request lacks becomes undefined here, which keeps the opening request, sent
    // without a search key, apart from later ones with an empty key.
    const { offset, from, to, searchKey } = fields as Record<string, unknown>;
    return [offset, from, to, searchKey];
  });

// Only Date is faked, so timers run on and polling works. This day is a Wednesday; its week goes
// from Monday 04/03 to Sunday 10/03.
beforeEach(() => void vi.useFakeTimers({ toFake: ["Date"], now: new Date(2024, 2, 6, 12) }));
afterEach(() => void vi.useRealTimers());

test("days that nobody has chosen follow the calendar, and a search begins at its first page", async () => {
  const list = { items: [auditOf({})], count: 31 };
  const { sent } = await openPart(InboxTab, { ...service, [`post ${ADDRESS}/caseAudits`]: list });
  await expect.element(page.getByText("Found 31 items")).toBeVisible();
  // With ten items to a page, the third page begins at offset 20.
  await button("3").click();

  // One minute into the next Monday: the next request moves to the week from 11/03 to 17/03
  // without anybody choosing days.
  vi.setSystemTime(new Date(2024, 2, 11, 0, 1));
  await button("4").click();
  await page.getByRole("searchbox").fill("bell");
  // The typed word is not part of this request, which still has an empty key; pressing Search
  // sends "bell" and goes back to offset 0.
  await button("2").click();
  await button("Search").click();
  await expect
    .poll(() => asked(sent))
    .toEqual([
      [0, "04/03/2024", "10/03/2024", undefined],
      [20, "04/03/2024", "10/03/2024", ""],
      [30, "11/03/2024", "17/03/2024", ""],
      [10, "11/03/2024", "17/03/2024", ""],
      [0, "11/03/2024", "17/03/2024", "bell"],
    ]);
});

test("while a day is half typed the trail stays with the former ones, also in a search", async () => {
  const list = { items: [auditOf({})], count: 1 };
  const { sent } = await openPart(InboxTab, { ...service, [`post ${ADDRESS}/caseAudits`]: list });
  await expect.element(page.getByText("Found 1 items")).toBeVisible();
  await button("Filter By date range").click();
  const firstDay = page.getByRole("textbox", { name: "First day" });
  await firstDay.fill("01/02/2024");
  // An unfinished day sends nothing, and the search that follows repeats 01/02/2024, the last
  // complete one.
  await firstDay.fill("01/0");
  await button("Search").click();
  await expect
    .poll(() => asked(sent))
    .toEqual([
      [0, "04/03/2024", "10/03/2024", undefined],
      [0, "01/02/2024", "10/03/2024", ""],
      [0, "01/02/2024", "10/03/2024", ""],
    ]);
});

test("in the trail of referrals, what is typed narrows the next page, and a page that failed is asked for again", async () => {
  const answers: Record<string, unknown> = {
    ...service,
    [`post ${ADDRESS}/audits`]: { items: [auditOf({})], count: 11 },
  };
  const { sent } = await openPart(ErsTab, answers);
  await page.getByRole("searchbox").fill("7");
  // The answers are changed after the page has opened, so the next request for the trail fails.
  // Typing "7" has sent none by itself.
  answers[`post ${ADDRESS}/audits`] = failure(500);
  await button("2").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("The audit trail could not be loaded.");
  // The rows of the former page must not stay beside the message as if they belonged to the page
  // that failed.
  await expect.element(page.getByText("Ann Bell")).not.toBeInTheDocument();

  answers[`post ${ADDRESS}/audits`] = { items: [auditOf({ user: { fullname: "Carl Dunn" } })], count: 11 };
  // Trying again repeats the failed request with the same offset, days and key, hence the two
  // equal entries below.
  await button("Try again").click();
  await expect.element(page.getByText("Carl Dunn")).toBeVisible();
  // Emptying the box asks at once, from offset 0, and returns to the thirty days up to today with
  // which the trail opened.
  await page.getByRole("searchbox").fill("");
  await expect
    .poll(() => asked(sent))
    .toEqual([
      [0, "05/02/2024", "06/03/2024", undefined],
      [10, "04/03/2024", "10/03/2024", "7"],
      [10, "04/03/2024", "10/03/2024", "7"],
      [0, "05/02/2024", "06/03/2024", ""],
    ]);
});
