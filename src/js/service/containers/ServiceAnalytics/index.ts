export { callRecordDescriptionLabel } from "../../../common/utils/texts/callRecordDescriptionLabel";
export { CasesTableContainer, InformationTable, StyledTabs } from "./analyticsBlocks";
export {
  CASE_TYPES,
  CASE_TYPES_LABELS,
  type CaseType,
  type ConsultationType,
  FILTER_TYPE_LABELS,
  TYPE_LABELS,
  TYPES,
} from "./caseTypes";
export { percentageLabel } from "./percentageLabel";
export { ChoiceButton, StyledButtonGroup } from "./StyledButtonGroup";
