/** Weekdays as the server's records name them. */
export const WEEK_DAY_KEYS = ["Mon", "Tues", "Weds", "Thurs", "Fri", "Sat", "Sun"];
