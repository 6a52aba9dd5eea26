import { useMemo, useState } from "react";
import type { FieldValue, ReferralForm } from "../../../common/records/forms/ReferralForm";
import { keepUnchanged } from "../../../common/utils/store/keepUnchanged";
import { type Persistent, persist } from "../../../common/utils/store/persistent";
import { answerTo } from "../../utils/answerTo";

/**
 * The form with the report's answers in it; a field that has none keeps its own. Fields whose answer is still the same
 * stay the same objects, so that a key that is typed draws one field anew and not a hundred.
 */
export function useAnsweredForm(
  form: ReferralForm | null | undefined,
  answers: FieldValue[] | undefined,
): Persistent<ReferralForm> | undefined {
  const empty = useMemo(() => form && persist<ReferralForm>(form), [form]);
  const answered = empty?.update("fields", (fields) =>
    fields.map((field) => {
      const answer = answerTo({ id: field.get("id") }, answers);
      return answer ? field.set("value", answer.value) : field;
    }),
  );
  const [kept, setKept] = useState(answered);
  const steady = keepUnchanged(kept, answered);
  if (steady !== kept) setKept(steady);
  return steady;
}
