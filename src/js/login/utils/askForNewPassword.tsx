/*
 * Opens a prompt for the user name through the sign-in state, then shows the outcome of the
 * server's request as an alert. Failures become texts as well, so the callback has a message to
 * show either way.
 */
import type { ReactNode } from "react";
import { failureOf, http } from "../../common/utils/server/http";
import { path } from "../../common/utils/server/path";
import type { PanelProps } from "../signInState";

async function requestNewPassword(username: string): Promise<ReactNode> {
  try {
    const { success } = await http.get<{ success: boolean }>(path`/login/password/${username}`);
    if (!success) return "The username is not found!";
    return (
      <>
        If your username exists, we will have sent you an email to that address. <br />
        Please check your spam folder.
      </>
    );
  } catch (error) {
    // Status 409 means that a request was made a short while ago, so the user is told to wait
    // rather than to retry at once.
    return failureOf(error).status === 409
      ? "You have recently requested to reset your password. Please check your mailbox for instruction or try again in 5 minutes."
      : "Unable to complete your request, please try again";
  }
}

/** Asks for the user name, and has the server send a link for a new password to its address. */
export function askForNewPassword({ state, update }: Pick<PanelProps, "state" | "update">): void {
  update({
    showPrompt: {
      message: "Please enter your username to reset your password.",
      placeholder: "Your registered e-mail address",
      defaultValue: state.username,
      // Null or an empty name ends here, without a request or an alert.
      callback: async (username) => {
        if (username) update({ showAlert: await requestNewPassword(username) });
      },
    },
  });
}
