import type { List, MapOf } from "immutable";
import { reportFailure } from "../../common/actions/attempt";
import type { PatientInteraction } from "../../common/records/patients/PatientInteraction";
import type { RequestFields } from "../../common/utils/server/formEncode";
import { failureOf, http } from "../../common/utils/server/http";
import { mustSucceed, Refusal } from "../../common/utils/server/mustSucceed";
import { path } from "../../common/utils/server/path";
import type { Persistent } from "../../common/utils/store/persistent";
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

/** An answer was lost: what was sent may have arrived all the same, and would be refused a second time. */
let isUnanswered = false;

/** Everything that the patient has chosen and answered, in one request. */
export async function submit(submission: Submission): Promise<void> {
  const { interaction, newQuestionnaire, progressCallback } = submission;
  const code = interaction.get("code") ?? "";
  const address = newQuestionnaire
    ? path`/patients/interactions/${code}/submitQuestionnaire`
    : path`/patients/interactions/${code}/photos`;
  const onProgress = (percentage: number): void => progressCallback(90 + Math.round(percentage / 10));
  try {
    mustSucceed(await http.upload(address, fieldsOf(submission), { onProgress }));
  } catch (error) {
    const { status } = failureOf(error);
    isUnanswered ||= !(error instanceof Refusal) && (status === 0 || status >= 500);
    if (!isUnanswered || !(await hasArrived(code, submission))) throw error;
  }
}

async function hasArrived(code: string, { dateOfBirth }: Submission): Promise<boolean> {
  const address = path`/patients/interactions/folder/${code}`;
  const link = await http.get<PatientInteraction>(address, { dateOfBirth }).catch(reportFailure);
  return link?.status === "Completed";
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
