/*
 * Puts into words what came of one call record. The baton phone has whole sentences of its own,
 * while a person's outcomes are phrases that follow their name. A person's accepted call is worded
 * by whether the case asks for a callback and whether that person is its caller.
 */
import type { CallOutcome } from "../../records/cases/CaseRecord";
import type { Id } from "../../records/people/UserRecord";
import type { Holding } from "../store/holding";

type CalledCase = Holding<{ callback?: boolean | null; caller?: Holding<{ id?: Id }> | null }>;

type CallRecord = Holding<{
  outcome?: string | null;
  batonPhoneCall?: boolean | null;
  user?: Holding<{ id?: Id }> | null;
}>;

const BATON_PHONE: Record<CallOutcome, string> = {
  Accepted: "The baton phone call was answered successfully.",
  Unanswered:
    "The baton phone call was not answered. The call was connected to the phone but no one picked up or the call was diverted to answerphone.",
  Rejected: "The baton phone was answered but the call was not not accepted.",
  Redialed: "The call was retried.",
  AnswerPhone: "The baton phone call was not answered. The call was connected to the answer phone.",
};

/** Each follows the person's name. */
const PERSON: Record<Exclude<CallOutcome, "Accepted">, string> = {
  Unanswered:
    "did not answer. The call was connected to the phone for but the user either did not pick up or the call was diverted to answerphone.",
  Rejected: "answered but did not accept the call.",
  Redialed: "retried the call.",
  AnswerPhone: "did not answer. The call was connected to the answer phone.",
};

/**
 * Outcomes arrive as any text, so only own keys count: "toString" would otherwise find the
 * function that every plain object inherits.
 */
const labelOf = (labels: Record<string, string>, outcome: string): string | undefined =>
  Object.hasOwn(labels, outcome) ? labels[outcome] : undefined;

/** What came of one attempt to reach somebody for a case's call; nothing for an outcome that has no words. */
export function callRecordDescriptionLabel(calledCase: CalledCase, record: CallRecord): string | undefined {
  const outcome = record.get("outcome") ?? "";
  // Has to come first, or an accepted baton call would be worded like a person's.
  if (record.get("batonPhoneCall")) return labelOf(BATON_PHONE, outcome);
  if (outcome !== "Accepted") return labelOf(PERSON, outcome);
  if (!calledCase.get("callback")) return "answered and accepted the call.";
  // With caller 5, an accepted record of user 5 reads "answered the call back." and one of user 8
  // "dialed the call back."
  return record.get("user")?.get("id") === calledCase.get("caller")?.get("id")
    ? "answered the call back."
    : "dialed the call back.";
}
