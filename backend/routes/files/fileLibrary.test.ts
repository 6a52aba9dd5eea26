import { expect, test } from "vitest";
import type { ImagePage } from "../../../src/js/common/records/files/PatientFolderRecord";
import { startDemoAt } from "../../testing";

test("patients' files are mailed to secure addresses alone", async () => {
  const { demo, browser } = await startDemoAt("/doctor?id=1", "referrer");
  const { items } = (await browser.get("/api/images")).json as unknown as ImagePage;
  const mailTo = async (emailAddress: string) =>
    (await browser.post(`/api/images/email?ids=${items?.[0]?.id}`, { emailAddress })).status;
  const received = (address: string) => demo.state.outbox.list().filter(({ to }) => to === address).length;
  for (const elsewhere of ["someone@example.test", "someone@nhs.net.example.test", "a@nhs.net, b@example.test"]) {
    expect(await mailTo(elsewhere)).toBe(403);
    expect(received(elsewhere)).toBe(0);
  }
  expect([await mailTo("clinic@nhs.net"), received("clinic@nhs.net")]).toEqual([200, 1]);
});
