/** The practice's slices; each from its own file, since the page has no use for the others. */
export { images } from "../../common/reducers/images";
export { ui } from "../../common/reducers/ui";
export { user } from "../../common/reducers/user";
export { users } from "../../common/reducers/users";
export { livecall } from "../../doctor/reducers/livecall";
export { practice } from "./practice";
export { referralForms } from "./referralForms";
