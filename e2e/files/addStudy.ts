import { expect, type Page } from "@playwright/test";
import type { Upload } from "../../backend/fields";

const NUMBER = "9434765870";

const PATIENT = {
  nhsNumber: NUMBER,
  details: { firstName: "Thomas", surname: "Ọkafor", dateOfBirth: "1978-11-03", gender: "male" },
};

/** Puts a scan of somebody at the practice among the files of the referrer whose page this is. */
export async function addStudy({ request }: Page, scan: (patient: typeof PATIENT) => Upload): Promise<void> {
  const { name, type, bytes } = scan(PATIENT);
  const gathering = await request.get("/consultation/createPatientFolder", { params: { nhsNumber: NUMBER } });
  const { folder } = await gathering.json();
  const file = { name, mimeType: type, buffer: bytes };
  const form = { folderId: folder.id, nhsNumber: NUMBER, file };
  await expect(await request.post("/consultation/uploadFileToPatientFolder", { multipart: form })).toBeOK();
}
