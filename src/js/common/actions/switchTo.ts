import { isLost } from "../utils/server/http";
import { mustSucceed } from "../utils/server/mustSucceed";
import { reportFailure } from "./attempt";
import { notify } from "./notify";

type Switch = {
  /** Asks the server how it is by now. */
  isOn: () => Promise<boolean>;
  /** The request that only turns it over. */
  turn: () => Promise<unknown>;
};

/**
 * For what one request turns on when it is off, and off when it is on: from an older page, or at a second try after a
 * lost answer, that would be the opposite of what was pressed. `isWanted` is the opposite of what the user saw:
 *
 *     await change(context, () => switchTo(!isShown, { isOn, turn: () => http.post(address) }), [fetch()]);
 *
 * Tells whether it is as wanted. If a lost request has changed nothing, the user has been told; the page shows how it is
 * in either case. Fails where anything else has failed.
 */
export async function switchTo(isWanted: boolean, { isOn, turn }: Switch): Promise<boolean> {
  const isDone = async (): Promise<boolean> => (await isOn()) === isWanted;
  if (await isDone()) return true;
  try {
    mustSucceed(await turn());
    return true;
  } catch (error) {
    if (!isLost(error)) throw error;
    reportFailure(error);
    if (await isDone()) return true;
    await notify("warning", "This has not been changed. Please press it once more.");
    return false;
  }
}
