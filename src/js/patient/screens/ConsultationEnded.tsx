/*
 * Closes a consultation with one of three screens, chosen from the interaction in the store:
 * cancelled, already rated, or the form for a rating. The form keeps the stars in state and reads
 * the comment when it is sent. Once the interaction in the store carries evaluateStar, the thanks
 * take the place of the form.
 */
import { Button } from "antd";
import { type ReactElement, useId, useRef, useState } from "react";
import { StarRating } from "../../common/components/controls/StarRating";
import { PatientActions } from "../actions/PatientActions";
import classes from "./ConsultationEnded.module.css";
import { Page } from "./Page";
import { Problem } from "./Problem";
import type { ScreenProps } from "./ScreenProps";

export function ConsultationEnded(props: ScreenProps): ReactElement {
  const interaction = props.store.get("patient").get("interaction");
  // Comes first, so a cancelled consultation does not ask for a rating, nor give thanks for one.
  if (interaction?.get("status") === "Cancelled") {
    return (
      <Page title="This consultation was cancelled">
        <p>If you have had another message since, please open the link in that one.</p>
        <p>If you still need to talk to someone, please contact the practice or hospital that invited you.</p>
        <p>You can close this page now.</p>
      </Page>
    );
  }
  // The key sets this Page apart from the one above, so that going from one to the other mounts it
  // anew and its heading gets the focus.
  if (interaction?.get("evaluateStar")) {
    return (
      <Page key="thanks" title="Thank you">
        <p>We have received your rating. You can close this page now.</p>
      </Page>
    );
  }
  return <Rating {...props} />;
}

/**
 * A component of its own, because its hooks could not stand after the early returns above.
 */
function Rating({ store, dispatch }: ScreenProps): ReactElement {
  const patient = store.get("patient");
  // 0 means that no star is chosen yet.
  const [star, setStar] = useState(0);
  const [isMissing, setMissing] = useState(false);
  // The text stays in the textarea and is read through this ref, so typing does not render the
  // form again.
  const comment = useRef<HTMLTextAreaElement>(null);
  const commentId = useId();
  const readersId = useId();

  function send(): void {
    // Sending with no star makes isMissing true and shows the problem. Choosing three stars then
    // hides it at once, since the problem also needs star to be 0.
    setMissing(star === 0);
    // While busy, a second submit does nothing, so one rating is not sent twice.
    if (star === 0 || patient.get("busy")) return;
    // A missing code or date of birth goes out as an empty string, and a comment of spaces alone
    // becomes empty too.
    dispatch(
      PatientActions.Actions.EvaluateDoctor({
        code: patient.get("interaction")?.get("code") ?? "",
        dateOfBirth: patient.get("dateOfBirth") ?? "",
        star,
        comment: comment.current?.value.trim() ?? "",
      }),
    );
  }
  const actions = (
    <Button type="primary" size="large" block htmlType="submit" loading={patient.get("busy")}>
      Send
    </Button>
  );
  return (
    <Page title="Your consultation has ended" actions={actions} onSubmit={send}>
      <p>How was it? If you do not want to say, you can close this page now.</p>
      {isMissing && star === 0 && <Problem>Please choose one to five stars first.</Problem>}
      <StarRating name="star" onRatingClick={(_event, { rating }) => setStar(rating)} />
      <label htmlFor={commentId} className={classes.label}>
        Would you like to add something?
      </label>
      <p id={readersId}>
        The clinician you have just talked to can read this, with your name. If something went wrong, or you need
        anything else, please contact the practice or hospital.
      </p>
      <textarea id={commentId} ref={comment} aria-describedby={readersId} rows={4} className={classes.comment} />
    </Page>
  );
}
