/*
 * Checks who may invite to a video call, who is rung and who gets the case. Before each test a
 * referrer creates one video case, and three people's topics are listened to; rung collects their
 * invitations in order, as "who id". The helper ask signs a person in and sends their request for
 * the case in id, which a test may point at another case.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { demoPerson } from "../../demo/people";
import { goOnCall } from "../../state/services/onCall";
import { userTopic } from "../../state/topics";
import { type Demo, startDemo } from "../../testing";

let demo: Demo;
let rung: string[];
/** Of a video call for the dermatologists that nobody was invited to yet. */
let id: string;

beforeEach(async () => {
  demo = await startDemo();
  rung = [];
  for (const who of ["specialist", "colleague", "smartcard"]) {
    demo.state.topics.subscribe(userTopic(demoPerson(demo.state, who).id), ({ type, call }) => {
      if (type === "invitation") rung.push(`${who} ${(call as { id: number }).id}`);
    });
  }
  const referrer = await demo.signedIn("locum");
  const about = { type: "VIDEO", specialityId: "1", practiceId: "1", nhsNumber: "9434765919" };
  const { call } = (await referrer.post("/consultation/create", about)).json;
  id = String((call as { id: number }).id);
});
afterEach(() => demo.app.close());

/** Whether the person's request was granted, or the status with which it was refused. */
async function ask(who: string, request: "send" | "accept" | "cancel"): Promise<unknown> {
  const { status, json } = await (await demo.signedIn(who)).post(`/consultation/${request}Invitation`, { id });
  return status === 200 ? json.success : status;
}

test("the first specialist to accept gets the case, and nobody after", async () => {
  // With the colleague on call too, two are rung; the third listener isn't on call and hears
  // nothing.
  goOnCall(demoPerson(demo.state, "colleague"));
  expect(await ask("locum", "send")).toBe(true);
  expect(rung).toEqual([`specialist ${id}`, `colleague ${id}`]);

  // Both requests are under way together and either may win. Sorting compares as text, so 400
  // comes before true whoever was first.
  const answers = await Promise.all([ask("colleague", "accept"), ask("specialist", "accept")]);
  expect(answers.toSorted()).toEqual([400, true]);
  const [winner, loser] = answers[0] === true ? ["colleague", "specialist"] : ["specialist", "colleague"];
  // Accepting twice does the winner no harm, and the loser stays refused.
  expect([await ask(winner, "accept"), await ask(loser, "accept")]).toEqual([true, 400]);
  expect(demo.state.cases.withId(Number(id))).toMatchObject({
    status: "ASSIGNED",
    specialist: { username: `${winner}@vornalix.test` },
  });
  expect(await ask("locum", "cancel")).toBe(false);
});

test("only the referrer invites, once a minute, and only those on call are rung", async () => {
  expect(await ask("specialist", "accept")).toBe(403);
  expect([await ask("registrar", "send"), await ask("specialist", "send")]).toEqual([403, 403]);
  // The second comes within the same minute: it isn't refused with a status, but nobody is rung.
  expect([await ask("locum", "send"), await ask("locum", "send")]).toEqual([true, false]);
  expect(await ask("smartcard", "accept")).toBe(403);
  await demo.openBrowser().post("/demo/call", { step: "age", id, minutes: "1" });
  expect(await ask("locum", "send")).toBe(true);
  expect(rung).toEqual([`specialist ${id}`, `specialist ${id}`]);

  expect([await ask("registrar", "cancel"), await ask("locum", "cancel")]).toEqual([403, true]);
  // After the cancelling, the specialist who was rung gets 400 for an invitation that is gone,
  // while somebody who was never invited still gets 403.
  expect([await ask("smartcard", "accept"), await ask("specialist", "accept")]).toEqual([403, 400]);
  // Whoever has cancelled can start anew at once.
  const again = await (await demo.signedIn("locum")).post("/consultation/startVideocall", { id });
  expect(again.json.success).toBe(true);
  expect(rung).toHaveLength(3);
});

test("without a video room, an invitation comes from the demonstration's own GP", async () => {
  // Without an id, the step makes a video case of its own and invites to it.
  const { json } = await demo.openBrowser().post("/demo/call", { step: "invite" });
  expect(rung).toEqual([`specialist ${json.id}`]);
  // From here on, ask means the new case.
  id = String(json.id);
  expect(await ask("specialist", "accept")).toBe(true);
});
