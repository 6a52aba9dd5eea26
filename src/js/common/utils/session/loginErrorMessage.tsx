/*
 * Turns the code of a failed sign-in into the text shown to the user. The code is looked up in one
 * table that covers the server's refusals and the failures on this side. Where the text mentions a
 * new password and the caller passes a handler, that phrase becomes a link.
 */
import type { ReactNode } from "react";
import { TextLink } from "../../components/controls/TextLink";
import type { SignInRefusal } from "../../records/people/SignInAnswer";

/** What can go wrong on this side. */
type ClientFailure =
  "error" | "signOutError" | "oauthError" | "cis2ServerError" | "popupBlocked" | "cookiesBlocked" | "unknown";

/**
 * Messages must contain this phrase through the constant, since the text is split at it to place
 * the link.
 */
const RESET = "reset your password";

/**
 * The `Record` type makes the compiler demand a text for each code in either union.
 */
const MESSAGES: Record<SignInRefusal | ClientFailure, string> = {
  badCredentials: `The e-mail address or the password is incorrect. Please try again or ${RESET}.`,
  accountLocked: "Your account is locked after too many attempts. Please try again later.",
  accountDisabled: "Your account is disabled. Please contact your local Vornalix administrator.",
  accountExpired: "Your account has expired. Please contact your local Vornalix administrator.",
  credentialsExpired: `Your password has expired. Please ${RESET}.`,
  error: "There was an unexpected error. Please check your network connection and try again.",
  signOutError:
    "Signing out did not succeed, and your session may still be open. Please sign in and then sign out again.",
  oauthError: "The sign-in with NHSMail did not succeed. Please try again or use your password.",
  cis2ServerError: "The sign-in with your Care Identity did not succeed. Please try again or use your password.",
  popupBlocked: "The sign-in window could not be opened. Please allow pop-up windows for this page.",
  cookiesBlocked:
    "Your browser blocks cookies, and nobody can sign in without them. Please allow them and reload this page.",
  unknown: "The sign-in did not succeed. Please try again.",
};

function messageFor(code: string | boolean | undefined): string {
  // `Object.hasOwn` keeps a code such as "toString" from finding an inherited member; booleans and
  // undefined get the general text too.
  return typeof code === "string" && Object.hasOwn(MESSAGES, code)
    ? MESSAGES[code as keyof typeof MESSAGES]
    : MESSAGES.unknown;
}

/** Why a sign-in did not succeed; with a handler for it, the way to a new password is a link. */
export function loginErrorMessage(code: string | boolean | undefined): string;
export function loginErrorMessage(code: string | boolean | undefined, onForgotPassword: () => void): ReactNode;
export function loginErrorMessage(code: string | boolean | undefined, onForgotPassword?: () => void): ReactNode {
  const message = messageFor(code);
  // For `credentialsExpired` this gives "Your password has expired. Please " and "."; a message
  // without the phrase stays in one piece, `after` is undefined, and the plain string is returned.
  const [before, after] = message.split(RESET);
  if (!onForgotPassword || after === undefined) return message;
  return (
    <>
      {before}
      <TextLink onClick={onForgotPassword}>{RESET}</TextLink>
      {after}
    </>
  );
}
