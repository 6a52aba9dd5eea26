import { type ReactElement, useEffect, useRef } from "react";
import { prompted } from "../../../../common/actions/prompted";
import { UIActions } from "../../../../common/actions/UIActions";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { CaseViewProps } from ".";
import { CancelledView } from "./CancelledView";
import type { CaseView } from "./caseView";
import { UnansweredView } from "./UnansweredView";
import { WaitingView } from "./WaitingView";

const { Cancel, InterruptCall, TryAgain } = LiveCallActions.Actions;

type OpenRequestProps = CaseViewProps & { view: Exclude<CaseView, "consultation" | "ended"> };

/** A call or call-back that nobody has answered. */
export function OpenRequest({ view, call, dispatch }: OpenRequestProps): ReactElement {
  const isAsking = useRef(false);
  const calledAt = call.get("calledDateTime");

  // It would lie over the consultation when a specialist gets through at the last moment, and its "Cancel" would end the
  // call-back that was asked for again in another window.
  // biome-ignore lint/correctness/useExhaustiveDependencies: each request has a question of its own
  useEffect(
    () => () => {
      if (isAsking.current) dispatch(UIActions.Actions.HidePrompt(null));
    },
    [dispatch, calledAt],
  );

  /** The request may be cancelled by the time the referrer has chosen, but also answered. */
  async function askHowToGoOn(): Promise<void> {
    isAsking.current = true;
    const triesAgain = await prompted(
      { dispatch },
      {
        title: "Call Back request",
        message: "A specialist did not respond to your Call Back request within 20 minutes. What do you want to do?",
        options: [
          { value: true, label: "Try Call Back again" },
          { value: false, label: "Cancel" },
        ],
        required: true,
      },
    );
    isAsking.current = false;
    // The question has gone without an answer.
    if (triesAgain === null) return;
    if (triesAgain) dispatch(TryAgain({ callback: true, newCall: false }));
    else {
      // It may go on ringing for a moment.
      await dispatch(InterruptCall());
      dispatch(Cancel());
    }
  }

  switch (view) {
    case "waiting":
      return <WaitingView call={call} dispatch={dispatch} onTimeout={askHowToGoOn} />;
    case "cancelled":
      return <CancelledView call={call} dispatch={dispatch} />;
    case "unanswered":
      return <UnansweredView dispatch={dispatch} />;
  }
}
