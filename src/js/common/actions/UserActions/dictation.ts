import { SimpleAction } from "../../utils/buildActions";

/** What the server has understood so far; an interim result is partial. */
export type Transcript = { transcript: string | null; partial?: boolean; start?: boolean };

export const dictationHandlers = {
  TranscribedSpeech: SimpleAction<Transcript | undefined>(),
};
