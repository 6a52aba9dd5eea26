/** The slices that the applications share. */
export { callList } from "./callList";
export { cpdList } from "./cpdList";
export { images } from "./images";
export { messageList } from "./messageList";
export { patientList } from "./patientList";
export { stats } from "./stats";
export { ui } from "./ui";
export { user } from "./user";
export { voip } from "./voip";
