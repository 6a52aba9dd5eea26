/** The referrer application's slices. */
export { messageList, stats, ui, user } from "../../common/reducers/reducers";
