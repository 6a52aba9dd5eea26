import type { Id } from "../../records/people/UserRecord";
import { path } from "../server/path";
import { SERVER_ADDRESS } from "../server/settings";
import type { Holding } from "../store/holding";

type Practice = Holding<{ id: Id; picture?: Holding<{ id: Id }> | null; version?: number }>;

/** The address of its picture. Another version of the practice may have another one. */
export function practiceLogo(practice: Practice | undefined): string | null {
  const picture = practice?.get("picture");
  if (!practice || !picture) return null;
  const [id, pictureId, version] = [practice.get("id"), picture.get("id"), practice.get("version") ?? ""];
  return SERVER_ADDRESS + path`/api/admin/practices/${id}/logos/${pictureId}?version=${version}`;
}
