export { type CheckboxItem, CheckboxList } from "./CheckboxList";
export { CheckboxPathwayList } from "./CheckboxPathwayList";
export { CheckboxUserList } from "./CheckboxUserList";
export { DateFilter } from "./DateFilter";
export { FilterRow, PopoverContent, SearchGroup, TableContainer } from "./listBlocks";
export { typeList } from "./typeList";
