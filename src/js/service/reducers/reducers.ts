/** The service manager's slices. */
export { images, ui, user, users } from "../../common/reducers/reducers";
export { referralForms } from "./referralForms";
export { service } from "./service";
