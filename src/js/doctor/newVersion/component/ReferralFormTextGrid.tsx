import { getIn, isCollection } from "immutable";
import type { ReactElement } from "react";
import { arrangeFields, type Field } from "../../../common/components/ReferralFormGrid/arrangeFields";
import { FormGrid, type FormGridProps } from "../../../common/components/ReferralFormGrid/FormGrid";
import { useFirstAnswers } from "../../../common/components/ReferralFormGrid/useFirstAnswers";
import type { FieldAnswer } from "../../../common/records/forms/ReferralForm";
import { type AnswerChange, optionsOf } from "../../../common/utils/cases/referralForm";
import type { Persistent } from "../../../common/utils/store/persistent";
import classes from "./ReferralFormTextGrid.module.css";

type EReferralData = Persistent<Record<string, unknown>>;

type ReferralFormTextGridProps = FormGridProps & {
  /** The data of an e-RS referral, from which linked fields take their first answer. */
  thirdFormData?: EReferralData | null;
  /** What the fields say before anybody has touched them. */
  onStart: (answers: AnswerChange[]) => void;
};

/** A referral form that may start with what an e-RS referral already says. */
export function ReferralFormTextGrid({ thirdFormData, onStart, ...grid }: ReferralFormTextGridProps): ReactElement {
  const takeAnswer = useFirstAnswers(onStart, grid.onFieldChange);
  const prefill = (field: Field): FieldAnswer | undefined => {
    const key = field.get("thirdPartyDataKey");
    const answer = key && thirdFormData && !wasShown(field) ? answerIn(thirdFormData, key) : "";
    return canShow(field, answer) ? answer : "";
  };
  return (
    <div className={classes.grid}>
      <FormGrid
        {...grid}
        onFieldChange={takeAnswer}
        arrangement={arrangeFields(grid.form, { ...grid, dependent: true })}
        defaultOf={prefill}
      />
    </div>
  );
}

/**
 * An answer from here is kept in the field's typed slot as well. What the case presets before the form is shown is not:
 * only that gives way to the referral.
 */
const wasShown = (field: Field): boolean => field.has(field.get("valueField") ?? "value");

/** An answer that the field has no place for would be sent unseen. */
function canShow(field: Field, answer: FieldAnswer | undefined): boolean {
  const text = String(answer ?? "");
  const kind = field.get("componentType");
  if (kind === "Number") return !Number.isNaN(Number(text));
  if (kind !== "Radios" && kind !== "MultiCheckbox") return true;
  const options = optionsOf(field.get("description"));
  return text.split("\n").every((option) => options.includes(option));
}

/** A list as its items, a record as its entries, each with a comma between. */
function answerIn(data: EReferralData, key: string): FieldAnswer | undefined {
  const found = getIn(data, key.split("."), undefined);
  return isCollection(found) ? asText(found.toJS()) : (found as FieldAnswer | undefined);
}

function asText(value: unknown): string {
  if (Array.isArray(value)) return value.map(asText).join(", ");
  if (typeof value !== "object" || value === null) return String(value ?? "");
  return Object.entries(value)
    .filter(([, entry]) => entry !== null)
    .map(([name, entry]) => `${name}: ${asText(entry)}`)
    .join(", ");
}
