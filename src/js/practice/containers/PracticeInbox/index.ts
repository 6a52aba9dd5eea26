export {
  FilterRow,
  PopoverContent,
  SearchGroup,
  TableContainer,
} from "../../../common/components/FilteredCases/listBlocks";
export { type CheckboxItem, CheckboxList } from "./CheckboxList";
export { CheckboxPathwayList } from "./CheckboxPathwayList";
export { CheckboxUserList } from "./CheckboxUserList";
export { DateFilter } from "./DateFilter";
export { typeList } from "./typeList";
