import type { CaseRecord } from "../../records/cases/CaseRecord";
import { path } from "../server/path";
import { SERVER_ADDRESS } from "../server/settings";

type Recorded = Pick<CaseRecord, "id" | "recordingFileNames">;

/** Where the parts of a recorded call are, in the order in which they were spoken. */
export const recordings = ({ id, recordingFileNames = [] }: Recorded): string[] =>
  recordingFileNames.map((_, part) => SERVER_ADDRESS + path`/consultation/recording/${id}.mp3?index=${part}`);

export const recordedVideo = ({ id }: Recorded): string => SERVER_ADDRESS + path`/consultation/recording/${id}.mp4`;
