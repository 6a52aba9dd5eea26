/** Why the server refused a sign-in. */
export type SignInRefusal =
  "badCredentials" | "accountLocked" | "accountDisabled" | "accountExpired" | "credentialsExpired";

/** The server's answer to each step of a sign-in, and to the question whether the session is signed in. */
export type SignInAnswer = {
  success: boolean;
  /** The session has its organisation and role. */
  isSelectedRole?: boolean;
  code?: SignInRefusal | (string & {});
  id?: number;
  /** "admin", "doctor", "specialist" or the name of another role page. */
  role?: string;
  /** The role page that the user last used. */
  lastLoginApp?: string;
  /** Where the server wants the browser to go. */
  targetUrl?: string;
  /** An access code is needed: this token goes back with it, and each refused code brings a new one. */
  challenge?: string;
  /** Access-code attempts left. */
  attempts?: number;
  /** The user's telephone number, masked. */
  anonPhoneNumber?: string;
};

/** Only `supported` false refuses the application's version. */
export type VersionCheckAnswer = { supported?: boolean | null };
