import { compressImage } from "../../../platform/imageCompressor";
import { blobToDataURI } from "../../components/people/AvatarEditor/dataURI";
import { http } from "../../utils/server/http";
import { mustSucceed } from "../../utils/server/mustSucceed";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { quietly, reportFailure } from "../attempt";
import { UserActions } from ".";
import { noteSound, writeTranscript } from "./writeTranscript";

/**
 * What the server has understood so far; an interim result is partial. The recorder says with a message of its own
 * when it starts and when it stops.
 */
export type Transcript = { transcript: string | null; partial?: boolean; start?: boolean; stop?: boolean };

/** What the server has read in a picture. */
type ImageText = { text: string };

type ImageToRead = { file: Blob; callback?: (answer: ImageText) => void };

const READABLE_SIZE = 1024;

export const dictationHandlers = {
  /** One piece of recorded sound, a file of its own. Tells whether it went out. */
  async TranscribeSpeech({ currentState }: HandlerContext, sound: Blob): Promise<boolean> {
    const channel = currentState().getIn(["ui", "connected"]);
    if (!channel) return false;
    const userId = currentState().getIn(["user", "id"]);
    noteSound();
    const [, payload] = (await blobToDataURI(sound)).split(",");
    try {
      channel.send("/app/transcribe", {}, `${userId}:${payload}`);
      return true;
    } catch (error) {
      // The channel has just broken off, and the page has not heard of it yet.
      reportFailure(error);
      return false;
    }
  },

  /** Tells into which fields it was written. */
  async TranscribedSpeech(
    { dispatchMe }: HandlerContext<Transcript | undefined>,
    transcript?: Transcript,
  ): Promise<Element[]> {
    dispatchMe(transcript);
    return writeTranscript(transcript);
  },

  async TranscribeImage(context: HandlerContext<object>, { file, callback }: ImageToRead): Promise<void> {
    await quietly(context, async () => {
      const compressed = await compressImage(file, READABLE_SIZE).catch(reportFailure);
      await context.dispatchMe(compressed ? { compressed, callback } : { file, callback });
      const fields = { file: compressed ?? file };
      const request = http.upload<ImageText>("/transcription/transcribeImage", fields, { repeatable: true });
      const answer = mustSucceed(await request);
      callback?.(answer);
      await context.dispatch(UserActions.Actions.TranscribedImage(answer));
    });
  },

  TranscribedImage: SimpleAction<ImageText>(),
};
