/*
 * Leads a clinician through yes-or-no questions to the triage hub that suits the patient. The
 * store holds the decision tree, the answers so far and the result; the questions on screen are
 * worked out from these at each render. An answer either leads to a further question or ends in a
 * referral or advice, which then replaces the questions. A referral can be taken up only if the
 * pathway has a hub of that name.
 */
import { Button, Radio } from "antd";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { TextLink } from "../../../common/components/controls/TextLink";
import { Dialog } from "../../../common/components/dialogs/Dialog";
import type { PathwayOffer, TriageHubOffer } from "../../../common/records/services/ServiceOffer";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { LiveCallActions } from "../../actions/LiveCallActions";
import { NavigatorActions } from "../../actions/NavigatorActions";
import type { Answer, Outcome, Question } from "../../reducers/kneePainDecisionTree";
import type { NavigatorState } from "../../reducers/navigator";
import classes from "./PathwayNavigator.module.css";

const { HideNavigator } = LiveCallActions.Actions;
const { Advise, ChangeAnswer, Refer } = NavigatorActions.Actions;

type PathwayNavigatorProps = {
  dispatch: Dispatch;
  navigator: MapOf<NavigatorState>;
  pathway: PathwayOffer;
  /**
   * Gets the pathway's own hub, not just the name that was advised.
   */
  onSelect: (triageHub: TriageHubOffer) => void;
  onShowTriagehubMap: (pathway: PathwayOffer) => void;
};

/** Finds a pathway's triage hub by questions about the patient. */
export function PathwayNavigator({
  dispatch,
  navigator,
  pathway,
  onSelect,
  onShowTriagehubMap,
}: PathwayNavigatorProps): ReactElement {
  const referral = navigator.get("referral");
  const advice = navigator.get("advise");
  // The tree knows hubs by name alone. Without a hub of exactly that name this is undefined: the
  // advice is still shown, but there is no Go button.
  const advisedHub = referral && pathway.triageHubs?.find(({ name }) => name === referral);
  // Serves Cancel, dismissal and the OK below advice alike. Go does not call it, so closing after
  // a choice is up to `onSelect`.
  const close = (): void => {
    dispatch(HideNavigator());
  };

  return (
    <Dialog
      size="lg"
      top
      title="Knee Pain Pathway"
      onDismiss={close}
      footer={
        <>
          {pathway.map && (
            <div className={classes.map}>
              <MaterialIcon name="map" />
              &nbsp;
              <TextLink onClick={() => onShowTriagehubMap(pathway)}>Navigate using Triage Map</TextLink>
            </div>
          )}
          <Button danger onClick={close}>
            Cancel
          </Button>
          {advisedHub && (
            <Button type="primary" ref={focus} onClick={() => onSelect(advisedHub)}>
              Go
            </Button>
          )}
          {advice && (
            <Button type="primary" ref={focus} onClick={close}>
              OK
            </Button>
          )}
        </>
      }
    >
      {navigator.get("answers") && (
        <h2 className="part-heading">Enter patient history and examination results to select triage hub</h2>
      )}
      <div aria-live="polite">
        {referral ? (
          <p>
            You are advised to select <b>{referral}</b> as the triage hub
          </p>
        ) : advice ? (
          <p>{advice}</p>
        ) : (
          <Questions navigator={navigator} dispatch={dispatch} />
        )}
      </div>
    </Dialog>
  );
}

/** The question that had the focus gives way to its result. */
const focus = (button: HTMLElement | null): void => button?.focus();

function Questions({ navigator, dispatch }: Pick<PathwayNavigatorProps, "navigator" | "dispatch">): ReactElement {
  // `index` is the question's place on the way from the root, counted from 0. It goes along with
  // the answer so that an earlier question can be answered anew.
  const choose = (index: number, question: Question, value: Answer): void => {
    // What follows the answer is one of three things, told apart by the key it has: `refer`,
    // `advise` or, for another question, `decisions`.
    const next = question.decisions[value];
    // An answer that ends the questions is not sent as an answer; just its outcome is dispatched.
    if ("refer" in next) dispatch(Refer(next.refer));
    else if ("advise" in next) dispatch(Advise(next.advise));
    else dispatch(ChangeAnswer({ index, value, decisionTree: question }));
  };
  return (
    <>
      {questionsOnTheWay(navigator).map(({ question, answer }, index) => (
        <fieldset key={question.question} className={classes.question}>
          <legend>{question.question}</legend>
          <Radio.Group
            name={question.question}
            value={answer}
            options={Object.keys(question.decisions)}
            onChange={(event) => choose(index, question, event.target.value)}
          />
        </fieldset>
      ))}
    </>
  );
}

/**
 * `answer` is missing for the question that is still open.
 */
type Asked = { question: Question; answer?: Answer };

/** Those answered so far, and the one that comes next. */
function questionsOnTheWay(navigator: MapOf<NavigatorState>): Asked[] {
  const asked: Asked[] = [];
  // Starts at the root and follows the stored answers, so the questions shown cannot differ from
  // the answers that led to them.
  let step: Question | Outcome | null = navigator.get("decisionTree");
  // The added `undefined` gives one more pass, for the open question. With the answers Yes and No
  // there are three passes: the first two add a question with its answer, the third adds the next
  // question without one.
  for (const answer of [...(navigator.get("answers") ?? []), undefined]) {
    // An outcome has no `decisions`, so the way ends there and nothing more is asked.
    if (!step || !("decisions" in step)) break;
    asked.push({ question: step, answer });
    // Without an answer there is nowhere to go on to.
    step = answer ? step.decisions[answer] : null;
  }
  return asked;
}
