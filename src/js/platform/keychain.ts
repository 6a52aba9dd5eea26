import { facility } from "./facility";

export type BiometricKind = "face" | "fingerprint";

/** What a refused `verify` rejects with: the code "-2" on "iOS" says that the user cancelled. */
export type KeychainError = { ErrorCode: string; OS: string };

/** The phone's store of one password per user name, opened by face or finger. */
export type Keychain = {
  isAvailable(): Promise<BiometricKind | false>;
  has(key: string): Promise<boolean>;
  /** Rejects when the user cancels. */
  save(key: string, password: string): Promise<void>;
  /** Asks for the face or finger, and gives the password. */
  verify(key: string, prompt: string): Promise<string>;
  delete(key: string): Promise<void>;
};

export const keychain = facility("keychain", null);
