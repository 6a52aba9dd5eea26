/*
 * Plays back what stands for the recording of a call: a tone for each part of a telephone call,
 * one film for a video call. Both routes go through recordedCase, which refuses whoever may not
 * hear the case before anything is made or sent.
 */
import type { FastifyInstance } from "fastify";
import { recording } from "../../demo/files/attachments";
import { tone } from "../../demo/files/tone";
import { texts, type Upload } from "../../fields";
import type { Case } from "../../state/cases/Case";
import { hearsRecording, readableCase } from "../../state/cases/caseAccess";
import type { Person } from "../../state/people/people";
import { Refusal } from "../../state/Refusal";
import type { State } from "../../state/State";
import { sendPlayed } from "../../uploads";

const SECONDS = 4;
/** Each part of a call has a note of its own. */
const PITCHES = [262, 330, 392, 523];

/** Nobody's voice is kept here: a tone stands for what was said, and a short film for what was seen. */
export function recordingRoutes(app: FastifyInstance, state: State): void {
  app.get("/consultation/recording/:id.mp3", (request, reply) => {
    const { id, calls } = recordedCase(request.session.person, request.params, "CALL");
    const part = Number(texts(request.query, "index").index);
    // Parts count from 0. An index past the last part, or one that isn't a number, finds nothing.
    if (!calls.talks[part]) throw new Refusal(404, "The call has no such part.");
    // The notes repeat after the fourth: part 5 leaves a remainder of 1 and gets 330.
    const pitch = PITCHES[part % PITCHES.length] ?? 0;
    const played: Upload = { name: `Case ${id}.wav`, type: "audio/wav", bytes: tone(pitch, SECONDS) };
    return sendPlayed(request, reply, played);
  });

  app.get("/consultation/recording/:id.mp4", (request, reply) => {
    recordedCase(request.session.person, request.params, "VIDEO");
    return sendPlayed(request, reply, recording());
  });

  function recordedCase(person: Person, params: unknown, type: Case["type"]): Case {
    const found = readableCase(state, person, texts(params, "id").id);
    // Being able to read a case isn't enough to hear it. This comes before the 404, so others
    // don't learn whether a recording exists.
    if (!hearsRecording(state, person, found)) throw new Refusal(403, "Only those who took part may play this.");
    // A case of the other type counts as not recorded, so a video case has nothing to play under
    // .mp3.
    if (found.type !== type || found.calls.talks.length === 0) throw new Refusal(404, "Nothing was recorded.");
    return found;
  }
}
