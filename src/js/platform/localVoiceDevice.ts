import type { PlaceCall } from "./voiceDevice";

/** The call would end with the page. */
const askBeforeLeaving = (event: Event): void => event.preventDefault();

/** Calls to the local back-end's telephone exchange. They carry no sound. */
export function localVoiceDevice(token: string, serverAddress: string): PlaceCall {
  const address = `${serverAddress}/demo/line`;
  return (_parameters, { onConnected, onEnded }) => {
    const line = new EventSource(`${address}?${new URLSearchParams({ token })}`);
    const close = (): void => {
      line.close();
      removeEventListener("beforeunload", askBeforeLeaving);
    };
    const end = (): void => {
      close();
      onEnded();
    };
    addEventListener("beforeunload", askBeforeLeaving);
    line.addEventListener("connected", onConnected);
    line.addEventListener("ended", end);
    // Left open, it would dial again by itself.
    line.addEventListener("error", end);

    // Sent side by side, the digits of a code could arrive in another order.
    let sent: Promise<unknown> = Promise.resolve();
    const send = (digit: string): Promise<unknown> =>
      fetch(address, { method: "POST", body: new URLSearchParams({ token, digit }) });
    return {
      sendDigit(digit) {
        sent = sent.then(() => send(digit)).catch(() => console.error("A digit did not reach the exchange"));
      },
      hangUp: close,
    };
  };
}
