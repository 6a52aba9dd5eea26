/*
 * Offers the outcomes open to a case and, for those that send it elsewhere, a line leading to the
 * choice of destination. A pick passes through choose, which either refuses it with an alert or
 * hands it to the parent. The parent owns both outcome and reassignment, so what is shown changes
 * only when new props arrive.
 */
import type { ReactElement } from "react";
import { UIActions } from "../../../common/actions/UIActions";
import { TextLink } from "../../../common/components/controls/TextLink";
import type { ReportOutcome } from "../../../common/records/cases/CaseRecord";
import type { Reassignment } from "../../../common/records/cases/Reassignment";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { centred } from "../../../common/utils/texts/markup";
import type { OpenCase } from "../../reducers/livecall/LiveCallState";
import { FormFieldContainer, OutcomeSelection } from "../Selections";
import { needsDestination, outcomesOf, REDIRECT_CASE } from "./outcomes";
import { RedirectLine } from "./RedirectLine";

type OutcomeChoiceProps = {
  call: OpenCase;
  outcome?: ReportOutcome | null;
  reassignment?: Reassignment | null;
  /** The specialist's service sees the cases of others first. */
  isIntermediate: boolean;
  dispatch: Dispatch;
  onChoose: (outcome: ReportOutcome | undefined) => void;
  /** The case is to go elsewhere, with the same outcome. */
  onRedirectAgain: () => void;
};

/** What comes of the case, and where it goes on to if that is what comes of it. */
export function OutcomeChoice(props: OutcomeChoiceProps): ReactElement | null {
  const { call, outcome, reassignment, isIntermediate, dispatch, onChoose, onRedirectAgain } = props;
  const outcomes = outcomesOf(call);
  // Without outcomes the redirect line is left out too, even if a reassignment is set.
  if (outcomes.length === 0) return null;

  // A refused pick never reaches onChoose, so the earlier outcome stands. Both conditions are
  // needed: a case with an eRS status may still take outcomes that are not eRS ones, and
  // undefined, which clears the choice, passes through.
  function choose(chosen: ReportOutcome | undefined): void {
    if (call.ersStatus && chosen?.isErs) dispatch(UIActions.Actions.ShowAlert(SYNCHRONISED));
    else onChoose(chosen);
  }
  // A reassignment takes precedence over the outcome and shows as "Redirect case" when it carries
  // none of its own. The select-a-destination link is its counterpart, for an outcome that needs a
  // place but has no reassignment yet. A choice is required only if the case has outcomes of its
  // own, not when redirecting is the sole option.
  return (
    <>
      <OutcomeSelection
        outcome={reassignment ? (reassignment.outcome ?? REDIRECT_CASE) : outcome}
        options={outcomes}
        required={Boolean(call.specialistOutcomes?.length) && !reassignment}
        onChange={choose}
      />
      {reassignment && (
        <RedirectLine
          reassignment={reassignment}
          formerPathwayId={isIntermediate ? call.pathwayId : undefined}
          onRedirectAgain={onRedirectAgain}
        />
      )}
      {!reassignment && needsDestination(outcome) && (
        <FormFieldContainer>
          Redirect this case to <TextLink onClick={onRedirectAgain}>(select a destination)</TextLink>
        </FormFieldContainer>
      )}
    </>
  );
}

const SYNCHRONISED = centred(
  "When an addendum is added to a case already synchronized with eRS, choosing an outcome that involves eRS again is not allowed.",
);
