export { periods } from "../../../common/utils/periods";
export { DateField, DateSelector } from "./DateField";
