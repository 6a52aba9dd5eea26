import type { PatientFileRecord, PatientFolderRecord } from "../records/files/PatientFolderRecord";
import type { Id } from "../records/people/UserRecord";
import { isLost } from "../utils/server/http";
import { pastFailure } from "./pastFailure";

/** Not even the look for a file got through, and it was not sent again. */
export class NotTried extends Error {}

/** The folder with a file that has come into it. */
export type Arrival = { folder: PatientFolderRecord; fileId?: Id };

/**
 * Sends files to a folder, and none of them twice. Without an answer a file may be there all the same: it is looked for,
 * and once more before it is sent again, among the files that nobody has accounted for. `held` are those that the folder
 * had before.
 */
export function onceInFolder(
  held: PatientFileRecord[] | undefined,
  fetchFolder: () => Promise<PatientFolderRecord>,
): (file: Blob | Id, send: () => Promise<Arrival>) => Promise<Arrival> {
  const known = new Set(held?.map(({ id }) => String(id)));
  const tried = new Set<Blob | Id>();

  function newIn(folder: PatientFolderRecord, file: Blob | Id): Id | undefined {
    const isSame = (one: PatientFileRecord) => !(file instanceof Blob) || isStoredAs(one, file);
    return folder.files?.findLast((one) => !known.has(String(one.id)) && isSame(one))?.id;
  }
  async function find(file: Blob | Id): Promise<Arrival | undefined> {
    const folder = await fetchFolder();
    const fileId = newIn(folder, file);
    return fileId === undefined ? undefined : { folder, fileId };
  }

  return async (file, send) => {
    const earlier = held && tried.has(file) ? await find(file).catch(notTried) : undefined;
    tried.add(file);
    const look = async (error: unknown): Promise<Arrival | undefined> => {
      if (!isLost(error)) return undefined;
      // Nobody can tell then which of its files is new.
      if (!held) throw error;
      return find(file);
    };
    const { folder, ...answer } = earlier ?? (await pastFailure(send, look));
    const fileId = answer.fileId ?? newIn(folder, file);
    known.add(String(fileId));
    return { folder, fileId };
  };
}

function notTried(error: unknown): never {
  throw isLost(error) ? new NotTried() : error;
}

/** As far as the server tells: cameras give all of their files the same name, but hardly ever two the same size. */
export const isStoredAs = ({ fileName, size }: PatientFileRecord, file: Blob): boolean =>
  (!fileName || fileName === sentAs(file)) && (!size || size === file.size);

/** By browsers, which give a file without a name one of their own, and encode quotation marks. */
const sentAs = (file: Blob): string => (file instanceof File ? file.name.replaceAll('"', "%22") : "blob");
