/*
 * Sends real requests through `http` to a local Node server and checks how answers are read, what
 * is sent, how the server's time is followed and when a request is made twice. The path of a
 * request picks the branch that answers it, while `sessionAnswer` and `gaps` carry state between a
 * test and the server. Whoever asks for a gap has to empty `gaps` afterwards, because its length
 * decides whether the next request fails.
 */
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { text } from "node:stream/consumers";
import { afterAll, beforeAll, expect, test, vi } from "vitest";

const PAGE = "<!doctype html><title>Gateway</title>";

/** The requests of which the first meets a gap. */
const gaps: number[] = [];
let sessionAnswer = "";

/** What the answer looks like is in the question; otherwise it repeats what came. */
const server = createServer(async (request, response) => {
  const [, gap] = /^\/gap\/(\d+)/.exec(request.url ?? "") ?? [];
  if (gap) {
    // Noted before the length is read: for `/gap/503` the first request sees 1 and gets 503 with
    // the page, the second sees 2 and gets 200 with JSON.
    gaps.push(Number(gap));
    response.statusCode = gaps.length === 1 ? Number(gap) : 200;
    response.end(gaps.length === 1 ? PAGE : '{"isThere":true}');
    return;
  }
  if (request.url === "/login/ajaxSuccess") {
    response.end(sessionAnswer);
    return;
  }
  if (request.url === "/repeat") {
    response.end(JSON.stringify([request.headers["content-type"], await text(request)]));
    return;
  }
  const asked = new URL(request.url ?? "", "http://server.test").searchParams;
  // A question without `status` would give 0, which Node does not accept as a status code, so
  // whatever falls through to here has to name one.
  response.statusCode = Number(asked.get("status"));
  const date = asked.get("date");
  if (date) response.setHeader("Date", date);
  response.end(asked.get("body"));
});

let http: typeof import("./http");

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve));
  // The port is known only after listening, and the client is imported after this, so that its
  // modules find the address when they are evaluated.
  vi.stubEnv("VITE_SERVER_ADDRESS", `http://127.0.0.1:${(server.address() as AddressInfo).port}`);
  http = await import("./http");
});

afterAll(() => {
  vi.unstubAllEnvs();
  server.close();
});

test.each([
  [{ status: 200, body: '{"count":2}' }, { count: 2 }],
  [{ status: 200, body: "" }, ""],
  [{ status: 200, body: PAGE }, { failed: 0 }],
  [
    { status: 409, body: '{"reason":"busy"}' },
    { failed: 409, answer: { reason: "busy" } },
  ],
  [
    { status: 502, body: PAGE },
    { failed: 502, answer: PAGE },
  ],
])("%j is understood", async (asked, outcome) => {
  // A page with status 200 fails without a response, hence 0 and an undefined `answer`, which
  // `toEqual` ignores. That row and the one with 502 count as a gap, so each takes a second
  // request after the two-second pause.
  const answer = await http.http.get("/stats", asked).catch((error: unknown) => {
    const { status: failed, answer } = http.failureOf(error);
    return { failed, answer };
  });
  expect(answer).toEqual(outcome);
});

test("an answer that nobody reads may be a page", async () => {
  await expect(http.http.get("/logout", { status: 200, body: PAGE }, { unread: true })).resolves.toBe(PAGE);
});

test.each([
  [undefined, ""],
  [{ id: 1 }, '{"id":1}'],
])("%j is sent as the JSON %j", async (value, sent) => {
  expect(await http.http.postJson("/repeat", value)).toEqual(["application/json; charset=UTF-8", sent]);
});

test("answers tell the server's time, also the one that the page had asked for before its scripts were there", async () => {
  const { serverNow } = await import("./serverNow");
  const date = new Date(Date.now() - 180_000).toUTCString();
  const secondsBehind = () => Math.round((Date.now() - serverNow()) / 1000);
  const age = vi.spyOn(performance, "now");
  // `sent` stands for the page's early request, whose sending time is only known to lie after the
  // page began to load.
  const hearEarly = (): Promise<unknown> =>
    http.http.get("/user/current", undefined, { sent: Promise.resolve(new Response("{}", { headers: { date } })) });
  // Loaded 200 seconds ago, the page may have got a date 180 seconds old from a correct clock;
  // loaded one second ago, it can't have, so the server must be behind.
  age.mockReturnValue(200_000);
  await hearEarly();
  expect(secondsBehind()).toBeCloseTo(0);
  age.mockReturnValue(1000);
  await hearEarly();
  expect(secondsBehind()).toBeCloseTo(180, -1);

  age.mockRestore();
  await http.http.get("/stats", { status: 200, date: new Date().toUTCString() });
  expect(secondsBehind()).toBeCloseTo(0);
});

test.each([
  ["the server's own, if it can be reached", false, { isThere: true }],
  ["a lost connection, if the server can't be reached", true, 0],
])("a page that refuses in place of the server is followed by %s", async (_what, isFiltered, answer) => {
  // The session question decides: JSON shows that the server is reachable and the POST is made
  // again, whereas a page ends it with status 0 after one attempt.
  sessionAnswer = isFiltered ? PAGE : "{}";
  const save = http.http.post("/gap/403", {}, { tellsRefusal: true });
  expect(await save.catch((error: unknown) => http.failureOf(error).status)).toEqual(answer);
  expect(gaps.splice(0)).toHaveLength(isFiltered ? 1 : 2);
});

test.each([
  ["a GET", 503, 2, (address: string) => http.http.get(address)],
  ["a query", 504, 2, (address: string) => http.http.query(address)],
  ["a change", 502, 1, (address: string) => http.http.post(address)],
  ["a GET that is to be made once", 502, 1, (address: string) => http.http.get(address, {}, { repeatable: false })],
  ["a GET that the server itself could not answer", 500, 1, (address: string) => http.http.get(address)],
])("%s that ended with %i reaches the server %i times", async (_what, status, times, ask) => {
  const answer = await ask(`/gap/${status}`).catch((error: unknown) => http.failureOf(error).status);
  // Two attempts end with the JSON of the second, one attempt with the status itself; `splice(0)`
  // also empties the list for the next row.
  expect([answer, gaps.splice(0)]).toEqual([times > 1 ? { isThere: true } : status, Array(times).fill(status)]);
});
