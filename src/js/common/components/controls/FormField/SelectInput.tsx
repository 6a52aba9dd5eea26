/*
 * Offers a question's options in a searchable drop-down list, for one answer or for several. Both
 * inputs keep their answer as text through `useChoice` and translate it to and from what the
 * select expects, while `OptionList` adds what they share.
 */
import type { SelectProps } from "antd";
import type { ReactElement } from "react";
import { optionsOf } from "../../../utils/cases/referralForm";
import { SEARCHED_BY_LABEL } from "../../../utils/texts/searchText";
import { OptionSelect } from "../OptionSelect";
import classes from "./FormField.module.css";
import { type ControlProps, startOf } from "./fieldProps";
import { useNhsClasses } from "./nhsLook";
import { RequiredMirror } from "./RequiredMirror";
import { useChoice } from "./useChoice";

/**
 * The select takes null, not an empty text, to mean that nothing is chosen. Clearing it calls
 * `onChange` with undefined, which is passed on as null.
 */
export function SelectInput(field: ControlProps): ReactElement {
  const [choice, choose] = useChoice(field, startOf(field));
  return (
    <OptionList
      field={field}
      answered={choice !== ""}
      value={choice || null}
      onChange={(option?: string) => choose(option ?? null)}
    />
  );
}

/**
 * Several answers are one text with line breaks: A and B on two lines become a list of two for the
 * select, and are joined again on change. An emptied list is reported as an empty text, not as
 * null.
 */
export function MultiDropdownInput(field: ControlProps): ReactElement {
  const [choice, choose] = useChoice(field, startOf(field));
  return (
    <OptionList
      field={field}
      answered={choice !== ""}
      mode="multiple"
      placeholder={field.placeholder}
      value={choice.trim() ? choice.trim().split("\n") : []}
      onChange={(options: string[]) => choose(options.join("\n"))}
    />
  );
}

type OptionListProps = SelectProps & { field: ControlProps; answered: boolean };

/**
 * `select` is spread last, so what an input passes replaces the defaults set here.
 */
function OptionList({ field, answered, ...select }: OptionListProps): ReactElement {
  const nhs = useNhsClasses();
  return (
    <div className={classes.select}>
      <RequiredMirror field={field} answered={answered} />
      <OptionSelect
        aria-labelledby={field.labelId}
        aria-required={field.required}
        classNames={{ root: nhs("nhsuk nhsuk-input"), popup: { root: classes.optionList } }}
        showSearch={SEARCHED_BY_LABEL}
        allowClear
        options={optionsOf(field.description).map((option) => ({ value: option, label: option }))}
        {...select}
      />
    </div>
  );
}
