/*
 * Draws one outcome of the list: its icon, name and facts, and the controls where the node has a
 * list of its own. Some facts come from the outcome as the node holds it, others from the
 * service's outcome with the same id. Changing a field goes through `useOutcomeChange`, whereas
 * moving rewrites the node's whole list.
 */
import { type ReactElement, useId } from "react";
import type { OutcomeDefinition } from "../../../../../common/records/cases/OutcomeDefinition";
import type { ErsServiceLink } from "../../../../../common/records/services/ServiceRecord";
import { lacksReferral } from "../../../../../common/utils/cases/ersLinkOf";
import { plain } from "../../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { MoveActions } from "../../settings/MoveActions";
import type { NodeProps } from "../../settings/NodeProps";
import { ownList } from "../../settings/ownLists";
import { settingState } from "../../settings/settingState";
import { OverridingStateLabel } from "../../tree/OverridingStateLabel";
import { OutcomeActions } from "./OutcomeActions";
import { OutcomeIcon } from "./OutcomeIcon";
import { outcomeOptionText } from "./outcomeOptions";
import classes from "./SpecialistOutcomeSettings.module.css";
import { type Outcome, useOutcomeChange } from "./useOutcomeChange";

const { UpdateConfigurationFieldsAndSave } = ServiceActions.Actions;

/**
 * Shared with `OutcomeActions`, which gets the same props handed on.
 */
export type OutcomeProps = NodeProps & {
  outcome: Outcome;
  /** Of a list that the node does not inherit. */
  isOwn: boolean;
};

/** One outcome, with all that can be set for it at this node. */
export function OutcomeItem(props: OutcomeProps & { index: number; isLast: boolean }): ReactElement {
  const { isService, service, selected, dispatch, outcome, isOwn, index, isLast } = props;
  // Names the list item after the outcome, so that assistive technology can tell the items apart.
  const nameId = useId();
  const change = useOutcomeChange(props);
  const category = outcome.get("erocCategory");
  const effectiveDate = outcome.get("effectiveDate");
  const form = outcome.get("form");
  // A pathway holds its own copy of an outcome, which doesn't follow later edits at the service.
  // The mailbox and the eRS link are therefore read from the service's outcome. This is undefined
  // if the service has none with this id.
  const ofService = service.get("specialistOutcomes")?.find((one) => one.get("id") === outcome.get("id"));
  const mailbox = ofService?.get("mailbox");
  const ersServiceLinks = plain<ErsServiceLink[]>(service.get("ersServiceLinks"));
  // Falls back on the node's own copy if the service no longer has the outcome. Both arguments are
  // turned into plain objects first, as `lacksReferral` is given records and not persistent maps.
  const isWithheld = lacksReferral({ ersServiceLinks }, plain<OutcomeDefinition>(ofService ?? outcome));

  function move(to: number): void {
    // The outcome is taken out before it is put in again, so `to` is a position in the shortened
    // list, which is also its final index. Moving the first of A, B, C to 2 leaves B, C and gives
    // B, C, A. `index` must be the outcome's place in the node's own list, which holds because
    // only own lists get move buttons.
    const others = ownList(selected, "specialistOutcomes").delete(index);
    dispatch(UpdateConfigurationFieldsAndSave({ specialistOutcomes: others.insert(to, outcome) }));
  }
  return (
    <li aria-labelledby={nameId} className={classes.outcome}>
      <OutcomeIcon
        outcome={outcome}
        dispatch={dispatch}
        onChange={isService ? (icon) => change(outcome, { icon }) : undefined}
      />
      <div className={classes.facts}>
        <div className={classes.title}>
          <OverridingStateLabel {...settingState(selected, "specialistOutcomes")}>
            <strong id={nameId}>{outcome.get("name")}</strong>
          </OverridingStateLabel>
          {effectiveDate && <span className={classes.aside}>from {effectiveDate}</span>}
        </div>
        {category && <small className={classes.aside}>NHS England EROC outcome: {outcomeOptionText(category)}</small>}
        {isWithheld && (
          <p className={classes.withheld}>
            Not offered to specialists: its linked eRS service is deleted, switched off or incomplete.
          </p>
        )}
        {(mailbox?.trim() || form) && (
          <ul className={classes.details}>
            {mailbox?.trim() && <li>Mailbox: {mailbox.split(",").join(", ")}</li>}
            {form && <li>Form: {form.get("name")}</li>}
          </ul>
        )}
      </div>
      {isOwn && <OutcomeActions {...props} />}
      {isOwn && <MoveActions className={classes.moves} index={index} isLast={isLast} onMove={move} />}
    </li>
  );
}
