/** The link that a new user got, or somebody who forgot the password: the page "/welcome?code=" and its code. */
export type WelcomeInvitation = {
  code: string;
  /** The mobile number that the PIN is sent to. */
  phoneNumber: string;
  username?: string;
  fullname?: string;
  /** The account exists: its owner answers the two questions and chooses a new password. */
  passwordReset?: boolean;
  question1?: string;
  question2?: string;
};

/** The answer to a finished account set-up or password reset; `error` is "phone", "q1", "q2", "expired" or a text. */
export type WelcomeAnswer = { success: true; username: string } | { success: false; error?: string };
