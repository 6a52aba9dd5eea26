/** The slices that the applications share. */
export { messageList } from "./messageList";
export { stats } from "./stats";
export { ui } from "./ui";
export { user } from "./user";
