/** For a page on which practices are administered. */
export { ui } from "../../common/reducers/ui";
export { user } from "../../common/reducers/user";
export { users } from "../../common/reducers/users";
export { practiceManagement } from "./practiceManagement";
