export { periods } from "../../../common/utils/times/periods";
export { DateField, DateSelector } from "./DateField";
