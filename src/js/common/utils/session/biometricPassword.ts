import { type BiometricKind, keychain } from "../../../platform/keychain";

/** The keychain keeps one password for each user, under the name in lower case. */
const keyOf = (username: string): string => username.toLowerCase();

async function availableKind(): Promise<BiometricKind | false> {
  return (
    (await keychain()
      ?.isAvailable()
      .catch(() => false as const)) ?? false
  );
}

async function hasPassword(username: string): Promise<boolean> {
  return (await keychain()?.has(keyOf(username))) ?? false;
}

/** How to unlock the password kept for this name; false when there is none. */
export async function storedPasswordKind(username: string): Promise<BiometricKind | false> {
  const kind = await availableKind();
  return kind && (await hasPassword(username)) && kind;
}

/** How this device could guard the password that it does not keep yet; false when it cannot, or has it. */
export async function kindToOffer(username: string): Promise<BiometricKind | false> {
  const kind = await availableKind();
  return kind && !(await hasPassword(username)) && kind;
}

export async function unlockPassword(username: string): Promise<string> {
  const store = keychain();
  if (!store) throw new Error("This device keeps no passwords");
  return store.verify(keyOf(username), "Please touch the fingerprint sensor.");
}

/** Also resolves when the user changes their mind in the keychain's own dialog. */
export async function keepPassword(username: string, password: string): Promise<void> {
  await keychain()
    ?.save(keyOf(username), password)
    .catch(() => undefined);
}

export function dropPassword(username: string): void {
  keychain()
    ?.delete(keyOf(username))
    .catch(() => undefined);
}
