/*
 * Asks for a rating once a call is over and, where the practice keeps a CPD record, whether the
 * case shall be logged there. A rating is sent at once, and the panel then leaves by itself unless
 * the CPD question is still to be answered or the referrer has moved on. The buttons leave by the
 * same path, which clears the live call before the message list is refreshed.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useEffect, useState } from "react";
import { claimMainView } from "../../../../common/actions/placeOnScreen";
import { StarRating } from "../../../../common/components/controls/StarRating";
import type { UserState } from "../../../../common/reducers/user";
import { useIsShown } from "../../../../common/utils/screen/useIsShown";
import { currentPractice } from "../../../../common/utils/session/currentOrganisation";
import { CallListActions } from "../../../actions/CallListActions";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import { MessageListActions } from "../../../actions/MessageListActions";
import { watchRating } from "../../../utils/ratedElsewhere";
import type { CaseViewProps } from ".";
import classes from "./ActiveCasePanel.module.css";

/** So long the chosen stars can be seen. */
const CLOSE_DELAY = 500;

export type CallFeedbackPanelProps = CaseViewProps & { user: MapOf<UserState> };

/** How the call was, and what the referrer learned from it. It belongs to one case. */
export function CallFeedbackPanel({ call, user, dispatch }: CallFeedbackPanelProps): ReactElement {
  const id = call.get("id");
  // Read once, when the panel is mounted: a later change of the user does not add or remove the
  // question under the referrer's hands.
  const [asksForReflection] = useState(() => currentPractice(user)?.get("cpdRecord"));
  // Serves as the key of the stars. Each refusal raises it, so React mounts fresh stars with
  // nothing chosen.
  const [refusals, setRefusals] = useState(0);
  const [isRatedElsewhere, setIsRatedElsewhere] = useState(false);
  // Before a further call.
  const isRated = Boolean(call.get("rating"));
  const isShown = useIsShown();
  // What `watchRating` returns is React's cleanup, so the watch on one case ends before that on
  // another begins.
  useEffect(() => watchRating(id, () => setIsRatedElsewhere(true)), [id]);

  async function leave(): Promise<void> {
    await dispatch(LiveCallActions.Actions.Cancel());
    dispatch(MessageListActions.Actions.RefreshMessages());
  }
  async function rate(rating: number): Promise<void> {
    // Taken before the request goes out, since it has to notice whatever is opened while the
    // answer is awaited.
    const isUntouched = claimMainView.join();
    // The delay runs alongside the request, not after it: an answer after 200 ms waits another
    // 300, one after 800 waits no longer.
    const delay = new Promise((resolve) => setTimeout(resolve, CLOSE_DELAY));
    // This is the outcome of the rating just sent; the outer `isRated` tells of one already in the
    // record.
    const isRated = await dispatch(CallListActions.Actions.RateCase({ id, rating }));
    await delay;
    if (!isRated) setRefusals((count) => count + 1);
    // A call that has come in meanwhile stays, and whoever has asked for another view gets that one.
    else if (!asksForReflection && isShown() && isUntouched()) leave();
  }

  return (
    <section className={classes.feedback} aria-label="Feedback">
      <h2>Thank you for your call</h2>
      {isRated || isRatedElsewhere ? (
        <>
          {isRatedElsewhere && <p>You have rated it in another tab.</p>}
          {!asksForReflection && (
            <Button size="large" onClick={leave}>
              Finish
            </Button>
          )}
        </>
      ) : (
        <>
          <p>Please rate your experience</p>
          {/* A refused rating is taken back. */}
          <StarRating key={refusals} name="rating" size={35} editing onRatingClick={(_, { rating }) => rate(rating)} />
        </>
      )}
      {asksForReflection && (
        <>
          <p>Do you want to log this case in your CPD record?</p>
          <div className={classes.choices}>
            <Button size="large" onClick={leave}>
              No
            </Button>
            <Button type="primary" size="large" onClick={() => dispatch(LiveCallActions.Actions.Reflect(call))}>
              Yes
            </Button>
          </div>
        </>
      )}
    </section>
  );
}
