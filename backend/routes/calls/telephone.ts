/*
 * Stands in for the telephone network, so that calls can be tried out without one. A browser's
 * line is an event stream, kept in telephone.lines under its token; digits arrive by separate
 * requests and find their line by that token. The route /demo/call plays the other people: it
 * dials by PIN, or runs one of the STEPS on a case, and answers with how the case stands.
 */
import type { FastifyInstance } from "fastify";
import { beginVideoCall } from "../../demo/videoCall";
import { texts } from "../../fields";
import { moveToNow } from "../../state/calls/bookedCalls";
import { invite } from "../../state/calls/invitations";
import { TelephoneLine } from "../../state/calls/TelephoneLine";
import { isVoice } from "../../state/calls/telephone";
import { ageCall, endCall, keyPin, leaveCall, missCall, takeCall } from "../../state/calls/telephoneCalls";
import type { Case } from "../../state/cases/Case";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";

/** What people do at the other end, for those who try calls out alone. */
const STEPS = new Map<string, (state: State, consultation: Case, minutes: number) => boolean>([
  ["take", takeCall],
  ["end", endCall],
  ["leave", leaveCall],
  ["reject", (_, consultation) => missCall(consultation, "Rejected")],
  ["divert", (_, consultation) => missCall(consultation, "AnswerPhone")],
  ["age", ageCall],
  ["due", moveToNow],
  ["invite", (state, consultation) => invite({ state, person: consultation.requester, consultation })],
]);

export function telephoneRoutes(app: FastifyInstance, state: State): void {
  const { telephone } = state;

  /** For calls that belong to no case. */
  app.post("/call/twilioToken", { onRequest: async (request) => void request.session }, () => ({
    twilioToken: telephone.issueToken(),
  }));

  /** The stream is the call: closing it hangs up. */
  app.get("/demo/line", ({ query }, reply) => {
    const { token } = texts(query, "token");
    if (!telephone.knows(token)) throw new Refusal(403, "This token leads nowhere.");
    if (telephone.voice === "failing") throw new Refusal(503, "No line is free.");
    // From here on the stream is written by hand and Fastify sends no answer of its own, so the
    // refusals with a status have to come before.
    reply.hijack();
    const stream = reply.raw.writeHead(200, { "content-type": "text/event-stream", "cache-control": "no-store" });
    // The last argument lets the line end itself from the server's side: it tells the browser and
    // closes the stream, which leads to the close handler below.
    const line = new TelephoneLine(state, telephone.caseOf(token), () => stream.end("event: ended\ndata:\n\n"));
    telephone.lines.set(token, line);
    stream.write("event: connected\ndata:\n\n");
    stream.once("close", () => {
      // A second stream with the same token takes the first one's place in the map. When the first
      // closes after that, it must not remove its successor.
      if (telephone.lines.get(token) === line) telephone.lines.delete(token);
      line.hangUp();
    });
  });

  app.post("/demo/line", ({ body }) => {
    const { token, digit } = texts(body, "token", "digit");
    const line = telephone.lines.get(token);
    // One key at a time: "5" and "#" pass, "12" and an empty text don't.
    if (!line || !/^[\d*#]$/.test(digit)) throw new Refusal(400, "Nobody hears this digit.");
    line.press(digit);
    return { success: true };
  });

  /** The calls that wait for somebody or are under way. */
  app.get("/demo/call", () =>
    state.cases
      .list()
      .filter(({ stage, calls }) => stage === "live" || calls.followUp?.isUnderway)
      .map(describe),
  );

  app.post("/demo/call", ({ body }) => {
    const { step, pin, id, minutes, state: voice } = texts(body, "step", "pin", "id", "minutes", "state");
    if (step === "voice" && isVoice(voice)) {
      telephone.voice = voice;
      return { voice };
    }
    const named = step === "invite" && !id ? beginVideoCall(state) : state.cases.withId(Number(id));
    const consultation = step === "dial" ? keyPin(state, pin) : named;
    // For "dial", keyPin has done the work already, and finding a case is enough. An unknown step
    // gives undefined and is refused like one that couldn't be taken.
    const isTaken = consultation && (step === "dial" || STEPS.get(step)?.(state, consultation, Number(minutes)));
    if (!isTaken) throw new Refusal(400, "This can't happen now.");
    return describe(consultation);
  });
}

/**
 * Defined below its uses, which works because the handlers run only after the whole module has
 * loaded.
 */
const describe = ({ id, status, callback, choice, calls }: Case) => ({
  id,
  status,
  callback,
  followUp: calls.followUp?.status,
  service: choice?.service.name,
});
