/*
 * Asks the server for one folder and gives its files, or an empty array if it lists none; a failed
 * request rejects to the caller.
 */
import type { PatientFileRecord, PatientFolderRecord } from "../../records/files/PatientFolderRecord";
import type { Id } from "../../records/people/UserRecord";
import { http } from "../../utils/server/http";

/** A folder's files as they are by now. */
export async function filesIn(id: Id): Promise<PatientFileRecord[]> {
  const { folder } = await http.get<{ folder: PatientFolderRecord }>("/consultation/fetchPatientFolder", { id });
  return folder.files ?? [];
}
