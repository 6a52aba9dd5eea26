/** The specialist application's slices. */
export { images, stats, ui, user, voip } from "../../common/reducers/reducers";
export { callList, messageList } from "./caseLists";
export { dashboard } from "./dashboard";
export { livecall } from "./livecall";
export { schedules } from "./schedules";
