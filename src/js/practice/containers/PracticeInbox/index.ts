export {
  FilterRow,
  PopoverContent,
  SearchGroup,
  TableContainer,
} from "../../../common/components/lists/FilteredCases/listBlocks";
export { type CheckboxItem, CheckboxList } from "./CheckboxList";
export { byService, CheckboxPathwayList } from "./CheckboxPathwayList";
export { CheckboxUserList } from "./CheckboxUserList";
export { DateFilter } from "./DateFilter";
export { RecentDaysFilter } from "./RecentDaysFilter";
export { typeList } from "./typeList";
