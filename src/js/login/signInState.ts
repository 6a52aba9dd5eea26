import type { ReactNode } from "react";
import type { BiometricKind } from "../platform/keychain";
import type { SignedIn } from "./utils/handOverToRolePage";

/** Which panel the screen shows. */
export type SignInStatus = "login" | "challenge" | "remember" | "fingerprint" | "selectOrganisation" | "incompatible";

/** A failure code of the server or of the client, or true for a failure without one. */
export type SignInError = string | boolean | null;

export type SignInPrompt = {
  message: string;
  placeholder: string;
  defaultValue: string;
  callback: (value: string | null) => void;
};

export type SignInConfirmation = { message: ReactNode; callback: (accepted: boolean) => void };

/** All that the sign-in screen knows; the panels read and change it. */
export type SignInState = {
  status: SignInStatus | null;
  /** A step is on its way to the server. */
  submitting: boolean;
  username: string;
  /** Typed, or given back by the keychain. */
  password: string;
  /** How the last access code was sent. */
  method: "sms" | "mail";
  challenge: string;
  code: string;
  attempts: number;
  anonPhoneNumber: string;
  /** A new code was asked for. */
  resetChallenge: boolean;
  /** The list of other ways to get a code is open. */
  expanded: boolean;
  hasError: SignInError;
  /** How the keychain guards a password for the typed name, if it holds one. */
  hasFingerprint: BiometricKind | false;
  /** What the keychain could guard the password with. */
  fingerprintType: BiometricKind;
  targetUrl?: string;
  role?: string;
  id?: number;
  showAlert: ReactNode;
  showConfirmation: SignInConfirmation | null;
  showPrompt: SignInPrompt | null;
};

export type PanelProps = {
  state: SignInState;
  update(fields: Partial<SignInState>): void;
  /** The session is signed in: on to the choice of an organisation, or straight on to a role page. */
  onSignedIn(answer: SignedIn, options?: { straightOn?: boolean }): void;
};
