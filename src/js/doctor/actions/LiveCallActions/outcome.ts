import { SimpleAction } from "../../../common/utils/buildActions";
import type { Persistent } from "../../../common/utils/persistent";
import type { CommentedCase } from "../../reducers/livecall/LiveCallState";

/** What the referrer adds once the specialist has answered. */
export const outcomeHandlers = {
  CommentOutcome: SimpleAction<Persistent<CommentedCase>>(),
  CancelCommentOutcome: SimpleAction(),
};
