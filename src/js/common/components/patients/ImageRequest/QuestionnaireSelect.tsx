/*
 * Renders a labelled select of questionnaires, controlled by its parent, which holds the chosen
 * form's id as text.
 */
import type { List } from "immutable";
import type { ReactElement } from "react";
import type { QuestionnaireForm } from "../../../records/people/UserRecord";
import type { Persistent } from "../../../utils/store/persistent";
import { LabelledField } from "../../controls/LabelledField";
import { PlainSelect } from "../../controls/PlainSelect";
import classes from "./ImageRequest.module.css";

type QuestionnaireSelectProps = {
  label: string;
  required?: boolean;
  forms: List<Persistent<QuestionnaireForm>>;
  /** The form's id; "" for none. */
  value: string;
  /**
   * Receives "" when the first, empty option is chosen, so a choice can be undone even where the
   * field is required.
   */
  onChange: (id: string) => void;
};

export function QuestionnaireSelect({
  label,
  required,
  forms,
  value,
  onChange,
}: QuestionnaireSelectProps): ReactElement {
  // Ids become strings because a select's values are text: form 3 is offered and handed back as
  // "3".
  const options = forms.toArray().map((form) => ({ value: String(form.get("id")), label: form.get("name") }));
  return (
    <LabelledField label={label} required={required}>
      {(id) => (
        <PlainSelect
          id={id}
          className={classes.wide}
          required={required}
          options={[{ value: "", label: "- Select a questionnaire -" }, ...options]}
          value={value}
          onChange={onChange}
        />
      )}
    </LabelledField>
  );
}
