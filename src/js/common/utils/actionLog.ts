import { isImmutable } from "immutable";
import type { Middleware } from "redux";
import type { PlainAction } from "./buildActions";

const SECRET = /password|passcode|pin$|^pin|code|token|secret|verification|securityquestion|ersSession|smartCard/i;
const MASK = "•••";

/** Actions whose whole argument is a secret, or can be: a prompt and the account set-up also ask for such. */
const SECRET_ACTIONS = /Password|Token|Pin$|Code$|Answer$|SmartCard|^PushRegistered$|^HidePrompt$|^UpdateField$/;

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
  console.log("args", SECRET_ACTIONS.test(type) && args !== undefined ? MASK : withoutSecrets(args));
  console.log("state", withoutSecrets(store.getState()));
  console.groupEnd();
  return result;
};
