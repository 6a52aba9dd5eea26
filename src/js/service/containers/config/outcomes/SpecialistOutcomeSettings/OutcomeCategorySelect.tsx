/*
 * Wraps the select of the toolkit with a fixed list of categories that can be searched by label.
 * The caller holds the value and is told the code of the category that was chosen.
 */
import { Select, type SelectProps } from "antd";
import type { ReactElement } from "react";
import { SEARCHED_BY_LABEL } from "../../../../../common/utils/texts/searchText";
import { OUTCOME_OPTIONS, outcomeOptionText } from "./outcomeOptions";
import classes from "./SpecialistOutcomeSettings.module.css";

type OutcomeCategorySelectProps = Pick<SelectProps, "id" | "className" | "status" | "aria-label"> & {
  value: string | null;
  onChange: (code: string) => void;
};

/**
 * Built once, when the module loads. The label of code "11" reads "11 - Return to Referrer".
 */
const OPTIONS = OUTCOME_OPTIONS.map(({ value }) => ({ value: value as string, label: outcomeOptionText(value) }));

/** What NHS England counts an outcome as. */
export function OutcomeCategorySelect(props: OutcomeCategorySelectProps): ReactElement {
  return (
    <Select<string>
      {...props}
      showSearch={SEARCHED_BY_LABEL}
      placeholder="Select NHS England EROC outcome"
      classNames={{ popup: { root: classes.categories } }}
      options={OPTIONS}
    />
  );
}
