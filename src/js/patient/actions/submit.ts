import { is, type List, type MapOf } from "immutable";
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

/** The link is used up by what was sent before the patient changed it. */
export class FormerArrived extends Error {
  constructor() {
    super("What was sent before has arrived");
  }
}

/** Its answer was lost: it may have arrived all the same, and would be refused a second time. */
let unanswered: Submission | undefined;

/** Everything that the patient has chosen and answered, in one request. */
export async function submit(submission: Submission): Promise<void> {
  const { interaction, newQuestionnaire, progressCallback } = submission;
  const code = interaction.get("code") ?? "";
  const address = newQuestionnaire
    ? path`/patients/interactions/${code}/submitQuestionnaire`
    : path`/patients/interactions/${code}/photos`;
  const onProgress = (percentage: number): void => progressCallback(90 + Math.round(percentage / 10));
  if (unanswered && !isSame(unanswered, submission)) {
    const isFormerThere = await hasArrived(code, submission);
    if (isFormerThere === undefined) throw new Error("Whether anything has arrived is not known");
    if (isFormerThere) throw new FormerArrived();
    unanswered = undefined;
  }
  try {
    mustSucceed(await http.upload(address, fieldsOf(submission), { onProgress }));
  } catch (error) {
    const { status } = failureOf(error);
    if (!(error instanceof Refusal) && (status === 0 || status >= 500)) unanswered = submission;
    if (!unanswered || !(await hasArrived(code, submission))) throw error;
  }
}

const isSame = (one: Submission, other: Submission): boolean =>
  is(one.images, other.images) && is(one.responses, other.responses) && one.consented === other.consented;

/** Nothing comes back when the link does not answer. */
async function hasArrived(code: string, { dateOfBirth }: Submission): Promise<boolean | undefined> {
  const address = path`/patients/interactions/folder/${code}`;
  const link = await http.get<PatientInteraction>(address, { dateOfBirth }).catch(reportFailure);
  return link ? link.status === "Completed" : undefined;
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
