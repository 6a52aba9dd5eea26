import type { MapOf } from "immutable";
import type { ImagesState } from "../../../../common/reducers/images";

/** The GP system that opened the library on one of its patients, and takes files back. */
export function gpConnection(images: MapOf<ImagesState>): string | null {
  const connection = images.get("embeddedConnection");
  if (!connection || !images.get("lockSearch")) return null;
  // Even an empty number is one that EMIS has given.
  const needsNumber = connection === "EMIS" && (images.get("emisPatientNumber") ?? null) === null;
  return needsNumber ? null : connection;
}
