import type { List, MapOf } from "immutable";
import type { PatientInteraction } from "../../common/records/PatientInteraction";
import type { RequestFields } from "../../common/utils/formEncode";
import { http } from "../../common/utils/http";
import { path } from "../../common/utils/path";
import type { Persistent } from "../../common/utils/persistent";
import type { AnswerSet, ChosenFile } from "../reducers/PatientState";

export type Submission = {
  dateOfBirth: string;
  interaction: Persistent<PatientInteraction>;
  consented: boolean | null;
  images: List<MapOf<ChosenFile>>;
  responses: List<AnswerSet>;
  /** Hears whole percentages from 90 to 100: what went before is the page's own. Null: it was not sent. */
  progressCallback: (percentage: number | null) => void;
  newQuestionnaire: boolean;
};

/** Everything that the patient has chosen and answered, in one request. */
export function submit(submission: Submission): Promise<unknown> {
  const { interaction, newQuestionnaire, progressCallback } = submission;
  const code = interaction.get("code") ?? "";
  const address = newQuestionnaire
    ? path`/patients/interactions/${code}/submitQuestionnaire`
    : path`/patients/interactions/${code}/photos`;
  return http.upload(address, fieldsOf(submission), {
    onProgress: (percentage) => progressCallback(90 + Math.round(percentage / 10)),
  });
}

function fieldsOf({ dateOfBirth, consented, responses, images }: Submission): RequestFields {
  const answers = responses.toArray().flatMap((answerSet, index) =>
    // A set that was never filled in leaves a gap.
    [...(answerSet ?? [])].map(([key, value]) => [`${index}.${key}`, value]),
  );
  return {
    dateOfBirth,
    consented: String(consented),
    ...Object.fromEntries(answers),
    ...Object.fromEntries(images.toArray().map((chosen, index) => [`file${index}`, chosen.get("file")])),
    responseCount: responses.size,
    imagesCount: images.size,
  };
}
