/** The referrer application's slices. */
export { ui, user } from "../../common/reducers/reducers";
