/** The slices that every application shares. */
export { ui } from "./ui";
export { user } from "./user";
