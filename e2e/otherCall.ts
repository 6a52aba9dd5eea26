import { type APIRequestContext, expect, type Page, request } from "@playwright/test";
import type { CaseRecord } from "../src/js/common/records/cases/CaseRecord";
import type { UserRecord } from "../src/js/common/records/people/UserRecord";

/** In no road's hands. */
const PATIENT = "9000000076";

type OtherCall = { gp: APIRequestContext; timer: NodeJS.Timeout; answered?: Promise<CaseRecord> };

const calls: OtherCall[] = [];

/**
 * With CALL_AFTER=5 in the environment, a call-back of another patient is answered five seconds after a referrer's page
 * has opened. It takes the screen, so a road that needs it then stops there; what counts is that no file of that road
 * has got into the call's case.
 */
export async function awaitOtherCall(page: Page): Promise<void> {
  const delay = Number(process.env.CALL_AFTER);
  if (!delay) return;
  const baseURL = new URL(page.url()).origin;
  const gp = await request.newContext({ baseURL, storageState: await page.context().storageState() });
  const { user, currentPracticeId } = (await (await gp.get("/user/current")).json()) as UserRecord;
  if (!user.isDoctor || !currentPracticeId) return gp.dispose();
  const call: OtherCall = {
    gp,
    timer: setTimeout(() => {
      call.answered = answerCallBack(gp, String(currentPracticeId));
      // Told at the road's end.
      call.answered.catch(() => {});
    }, delay * 1000),
  };
  calls.push(call);
}

/** A specialist takes up a call-back that this GP has asked for. */
export async function answerCallBack(gp: APIRequestContext, practiceId: string): Promise<CaseRecord> {
  const form = { type: "CALL", callback: "true", practiceId, nhsNumber: PATIENT, specialityId: "1" };
  const created = await gp.post("/consultation/create", { form });
  const { call } = (await created.json()) as { call: CaseRecord };
  await expect(await gp.post("/demo/call", { form: { step: "take", id: call.id } })).toBeOK();
  return call;
}

/** At the end of a road. */
export async function endOtherCalls(): Promise<void> {
  for (const { gp, timer, answered } of calls.splice(0)) {
    clearTimeout(timer);
    const call = await answered;
    const seen = call && (await gp.get("/consultation/read", { params: { id: call.id } }));
    const { folder } = ((await seen?.json()) as { call: CaseRecord } | undefined)?.call ?? {};
    await gp.dispose();
    expect(folder?.files ?? [], "files in the other patient's case").toEqual([]);
  }
}
