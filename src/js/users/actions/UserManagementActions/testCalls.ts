/*
 * Has the server ring or text a mobile phone with a PIN, then shows the same PIN in an alert with
 * a link to the provider's log. Both handlers come from one factory, which gets the last part of
 * the address, the texts and the way to the log. Where the request fails, the alert tells why and
 * no PIN is shown.
 */
import { attempt, notCompleted } from "../../../common/actions/attempt";
import { UIActions } from "../../../common/actions/UIActions";
import type { AlertOptions } from "../../../common/records/dialogs";
import { http } from "../../../common/utils/server/http";
import { Refusal } from "../../../common/utils/server/mustSucceed";
import { path } from "../../../common/utils/server/path";
import { VOICE_ACCOUNT, VOICE_CONSOLE_ADDRESS, VOICE_PROVIDER_ADDRESS } from "../../../common/utils/server/settings";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { html, type Markup } from "../../../common/utils/texts/markup";

type Recipient = { phoneNumber: string };
type Answer = { pin: string; twilioCallId: string; twilioMessageId: string; error?: string };

type Test = {
  address: "testcall" | "testmessage";
  sent: string;
  notSent: string;
  /** The link to the provider's log, and where it leads. */
  trace: string;
  logOf: (answer: Answer) => string;
};

/** A PIN is no number to dial. */
const alertOf = (message: Markup): AlertOptions => ({ title: "Alert", message, numberMingling: false });

/** To a user's mobile phone, which is to say or show the PIN that is named here. */
const testing =
  ({ address, sent, notSent, trace, logOf }: Test) =>
  async (context: HandlerContext<Recipient>, { phoneNumber }: Recipient): Promise<void> => {
    context.dispatchMe({ phoneNumber });
    // A `Refusal` carries the server's answer, so its `error` can be quoted. The `html` tag
    // escapes it: "<b>No line</b>" is read as text, not as markup.
    const answer = await attempt(
      context,
      () => http.post<Answer>(path`/api/admin/users/${address}/${phoneNumber}`),
      (error) =>
        error instanceof Refusal
          ? alertOf(html`${notSent}<br>${(error.answer as Partial<Answer>).error}<br>`)
          : notCompleted(error),
    );
    // The failure has been told by then, and there is no PIN to show.
    if (!answer) return;
    const link = html`<a href="${logOf(answer)}" target="_blank" rel="noopener">${trace}</a>`;
    await context.dispatch(
      UIActions.Actions.ShowAlert(
        alertOf(
          html`<div class="text-center">${sent}<br><br><b style="font-size: 18px">${answer.pin}</b><br><br><small>${link} in the Twilio Console.</small></div>`,
        ),
      ),
    );
  };

/** Whether a user's mobile phone can be reached. */
export const testCallHandlers = {
  MakeTestCall: testing({
    address: "testcall",
    sent: "The test call has been initiated with the following ID: ",
    notSent: "There was an error initiating a test call: ",
    trace: "Trace this call",
    // The inner path is the value of a query parameter, so its slashes are encoded: "c/1" ends as
    // "frameUrl=%2Fconsole%2Fvoice%2Fcalls%2Flogs%2Fc%2F1".
    logOf: ({ twilioCallId }) =>
      `${VOICE_CONSOLE_ADDRESS}/ie1/monitor/logs/calls?${new URLSearchParams({ frameUrl: `/console/voice/calls/logs/${twilioCallId}` })}`,
  }),
  SendTestMessage: testing({
    address: "testmessage",
    sent: "The test message has been sent with the following ID: ",
    notSent: "There was an error sending a test message: ",
    trace: "Trace this SMS message",
    // Here the id is a part of the path itself, which the `path` tag puts together.
    logOf: ({ twilioMessageId }) =>
      VOICE_PROVIDER_ADDRESS + path`/console/sms/logs/${VOICE_ACCOUNT}/${twilioMessageId}`,
  }),
};
