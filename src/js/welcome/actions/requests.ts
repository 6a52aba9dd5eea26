/*
 * Holds the server calls of the welcome flow, one function for each request. Those that save take
 * the whole welcome state and pick the fields themselves, while the others take plain values.
 * Failures are not caught here: a rejected promise goes on to the caller, which decides what the
 * user is told.
 */
import type { MapOf } from "immutable";
import type { SignInAnswer } from "../../common/records/people/SignInAnswer";
import type { WelcomeAnswer, WelcomeInvitation } from "../../common/records/people/WelcomeInvitation";
import { http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";
import { noteSignIn } from "../../common/utils/session/sharedSession";
import type { WelcomeState } from "../reducers/welcome";

type Welcome = MapOf<WelcomeState>;

export function fetchInvitation(code: string): Promise<WelcomeInvitation> {
  // A web filter's page in the server's place says nothing about the link.
  return http.get(path`/welcome/invitations/${code}`, undefined, { tellsRefusal: true });
}

export function requestPhoneVerificationCode(code: string, phoneNumber: string): Promise<{ challenge: string }> {
  // Spaces are for the reader only: "07700 900 123" is sent as "07700900123".
  const fields = { phoneNumber: phoneNumber.replace(/\s/g, "") };
  // A GET with an effect, since it has a PIN sent; hence it is marked as not repeatable.
  return http.get(path`/welcome/verifyPhoneNumber/${code}`, fields, { repeatable: false });
}

export function verifyPhoneNumber(code: string, challenge: string, answer: string): Promise<{ success: boolean }> {
  // The names differ between requests: here the challenge is verificationCode and the PIN is
  // answer, while in verificationOf the challenge is verificationRequestCode and the PIN is
  // verificationCode.
  return http.post(path`/welcome/verifyPhoneNumber/${code}`, {
    verificationCode: challenge,
    answer: withoutHyphen(answer),
  });
}

export function finaliseAccount(welcome: Welcome): Promise<WelcomeAnswer> {
  // toObject converts the outer map only, so q1 and q2 are still maps and are read with get.
  const { q1, q2 } = welcome.get("securityQuestions").toObject();
  return http.post(path`/welcome/invitations/${codeOf(welcome)}`, {
    ...verificationOf(welcome),
    password: welcome.get("password"),
    question1: q1.get("question"),
    answer1: q1.get("answer").trim(),
    question2: q2.get("question"),
    answer2: q2.get("answer").trim(),
  });
}

export function resetPassword(welcome: Welcome): Promise<WelcomeAnswer> {
  const { q1, q2 } = welcome.get("securityQuestions").toObject();
  return http.post(path`/welcome/password/${codeOf(welcome)}`, {
    ...verificationOf(welcome),
    password: welcome.get("password"),
    answer1: q1.get("answer"),
    answer2: q2.get("answer"),
  });
}

export async function login(username: string, password: string): Promise<SignInAnswer> {
  const answer = await http.post<SignInAnswer>("/login/authenticate", { username, password });
  // Noted here and not in the callers, so that the trial login in save counts as a sign-in as
  // well.
  if (answer.success) noteSignIn(answer);
  return answer;
}

function codeOf(welcome: Welcome): string {
  return welcome.getIn(["invitation", "code"]) ?? "";
}

function verificationOf(welcome: Welcome): { verificationRequestCode: string; verificationCode: string } {
  return {
    verificationRequestCode: welcome.get("phoneVerification"),
    verificationCode: withoutHyphen(welcome.get("phoneVerificationAnswer")),
  };
}

function withoutHyphen(pin: string): string {
  // A string pattern replaces the first match only, which is enough for the one hyphen of the
  // mask: "123-456" becomes "123456".
  return pin.replace("-", "");
}
