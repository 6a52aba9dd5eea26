/** The referrer application's slices. */
export {
  callList,
  cpdList,
  images,
  messageList,
  patientList,
  stats,
  ui,
  user,
  voip,
} from "../../common/reducers/reducers";
export { favouriteSpecialists } from "./favouriteSpecialists";
export { livecall } from "./livecall";
export { navigator } from "./navigator";
export { patientRecord } from "./patientRecord";
