import { type APIRequestContext, expect } from "@playwright/test";
import type { CaseListEntry } from "../../src/js/common/records/cases/CaseRecord";
import { openSession } from "../signIn";

async function post(request: APIRequestContext, url: string, form: Record<string, string>): Promise<void> {
  await expect(await request.post(url, { form }), url).toBeOK();
}

/** By requests: the specialist's side has a road of its own. Gives back the number of the patient's case. */
export async function answerAsSpecialist(request: APIRequestContext, patient: string, advice: string): Promise<string> {
  await openSession(request, "specialist");
  const sharedInbox = await request.get("/consultation?appId=specialist&unclaimed=true&max=50");
  const { cases } = (await sharedInbox.json()) as { cases: CaseListEntry[] };
  const id = String(cases.find((each) => each.patient?.patientRecord?.fullName === patient)?.id);
  await post(request, "/consultation/claim", { id });
  await post(request, "/consultation/summary", { id, outcome: "1", fields_5130: advice });
  return id;
}

/** The same specialist adds to the report. */
export async function amendAsSpecialist(request: APIRequestContext, id: string, addendum: string): Promise<void> {
  await post(request, "/consultation/reassignDepartment", { id, isAddendum: "true" });
  await post(request, "/consultation/answer", { id, outcomeId: "1", fields_5130: addendum });
}
