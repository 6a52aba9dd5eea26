import { chooseFiles } from "../utils/files/chooseFiles";
import { attempt } from "./attempt";
import type { Waiter } from "./whileBusy";

/** A picture from the user's device, read into an address; nothing when they give up, or are told that it can't be read. */
export async function choosePicture(
  context: Waiter,
  read: (file: File) => Promise<string>,
): Promise<string | undefined> {
  const [file] = await chooseFiles("image/*", { multiple: false });
  return file && attempt(context, () => read(file), "This picture cannot be read. Please choose another one.");
}
