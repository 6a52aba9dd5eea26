/** The commissioning group's slices; each from its own file, since the page has no use for the others. */
export { ui } from "../../common/reducers/ui";
export { user } from "../../common/reducers/user";
export { ccg } from "./ccg";
