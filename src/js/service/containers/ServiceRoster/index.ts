export {
  getNearestTime,
  getWorkingDayTimes,
  getWorkingTime,
  hasPrescreenForm,
  hasSignposting,
  isNonWorkingDay,
  isSpecialWorkingDay,
  isWorkingDay,
  isWorkingHour,
  isWorkingTime,
  isWorkingTimeDay,
} from "../../../common/utils/times/workingTime";
export { getEndOfMonth, getStartOfMonth } from "./dates";
export { ServiceRoster } from "./ServiceRoster";
