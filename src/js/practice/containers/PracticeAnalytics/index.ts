export { DateField, DateSelector } from "./DateField";
export { periods } from "./periods";
