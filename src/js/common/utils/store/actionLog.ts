import { isImmutable } from "immutable";
import type { Middleware } from "redux";
import type { PlainAction } from "./buildActions";

/** A "prompt" is what the dialer says: it names the PIN that is to be keyed. */
const SECRET =
  /password|passcode|pwd$|pin$|^pin|^prompt$|code|token|secret|verification|challenge|apiKey|securityquestion|ersSession|smartCard|systemConfig$/i;
const MASK = "•••";

/** Actions whose argument holds a secret that no name gives away. */
const SECRET_ACTIONS = /SmartCard|^UpdateField$/;

/** A bare text may be anything: a code, a PIN, what somebody has typed into a prompt. */
function isSecret(type: string, args: unknown): boolean {
  return typeof args === "string" || (args !== undefined && SECRET_ACTIONS.test(type));
}

/** A copy that may be shown in the console: what a secret's name names is masked, at any depth. */
export function withoutSecrets(value: unknown, seen = new WeakSet<object>()): unknown {
  if (isImmutable(value)) return withoutSecrets((value as { toJS(): unknown }).toJS(), seen);
  if (Array.isArray(value)) return value.map((item) => withoutSecrets(item, seen));
  if (typeof value !== "object" || value === null || Object.getPrototypeOf(value) !== Object.prototype) return value;
  if (seen.has(value)) return "(circular)";
  seen.add(value);
  return Object.fromEntries(
    Object.entries(value).map(([key, entry]) => [
      key,
      SECRET.test(key) && entry !== null && entry !== "" ? MASK : withoutSecrets(entry, seen),
    ]),
  );
}

/** Development only: every action with the state it leaves, collapsed. */
export const logActions: Middleware = (store) => (next) => (action) => {
  const { type, args } = action as PlainAction;
  const result = next(action);
  console.groupCollapsed(`action ${type}`);
  console.log("args", isSecret(type, args) ? MASK : withoutSecrets(args));
  console.log("state", withoutSecrets(store.getState()));
  console.groupEnd();
  return result;
};
