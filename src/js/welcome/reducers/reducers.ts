/** The account set-up's slices. */
export { ui, user } from "../../common/reducers/reducers";
export { welcome } from "./welcome";
