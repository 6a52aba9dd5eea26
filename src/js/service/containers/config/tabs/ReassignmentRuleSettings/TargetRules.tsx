/*
 * Shows a radio group for each target service and turns a choice into an action that updates or
 * removes a rule. Whether a specialist is given decides both which rules are read and which pair
 * of actions is used. No choice is kept here: the checked radio is worked out from the rules at
 * each render, so it moves once the store has changed. The service itself is listed first, the
 * others on request.
 */
import { Button, Radio } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, type ReactNode, useId } from "react";
import type { Id } from "../../../../../common/records/people/UserRecord";
import type { ReassignmentTarget } from "../../../../../common/records/services/ReassignmentRules";
import type { ServiceUserEntry } from "../../../../../common/records/services/ServiceRecord";
import type { ReassignmentRule } from "../../../../../common/records/services/ServiceTarget";
import type { Dispatch } from "../../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { type RuleSet, ruleFor, withRulesOf } from "../../../../utils/reassignmentRules";
import { savesNothing } from "../../settings/onEnter";
import { SettingsList } from "../../settings/SettingsList";
import classes from "./ReassignmentRuleSettings.module.css";

const {
  RemoveDepartmentReassignmentRule,
  RemoveReassignmentRule,
  UpdateDepartmentReassignmentRule,
  UpdateReassignmentRule,
} = ServiceActions.Actions;

type Target = Persistent<ReassignmentTarget>;

/** "None" is no rule. */
type RuleType = ReassignmentRule["target"] | "None";

/**
 * The order of these keys is the order of the radios, and so also of the arrow keys. The Record
 * type makes the compiler ask for a label when a new kind of target is added.
 */
const REASSIGNMENT_TYPE_LABELS: Record<RuleType, string> = {
  None: "Cannot reassign",
  Inbox: "Shared inbox",
  Specialist: "Specialist",
  All: "Both",
};

type TargetRulesProps = {
  /** The service whose rules these are. */
  serviceId: Id;
  reassignmentRules: MapOf<RuleSet>;
  /** Without one they are the service's own. */
  specialist?: Persistent<ServiceUserEntry>;
  /**
   * Held by RuleSets and not here, so that the other services stay shown or hidden when another
   * specialist is chosen.
   */
  showsOthers: boolean;
  onShowOthers: (shown: boolean) => void;
  dispatch: Dispatch;
};

/** What may be done with a case, for each service that it could go to. */
export function TargetRules(props: TargetRulesProps): ReactElement {
  const { serviceId, reassignmentRules, specialist, showsOthers, onShowOthers, dispatch } = props;
  const targets = reassignmentRules.get("targets").toArray();
  // withRulesOf also covers a specialist without own rules, who is then shown what the service
  // allows. Reading `rules` directly would show such a specialist as unable to reassign anything.
  const rules = specialist
    ? withRulesOf(reassignmentRules, specialist).get("rules")
    : reassignmentRules.get("departmentRules");
  // For service 31 with targets 31 and 40, `own` holds 31 and `others` holds 40.
  const own = targets.filter((target) => target.get("id") === serviceId);
  const others = targets.filter((target) => target.get("id") !== serviceId);

  // "None" isn't stored as a target. Choosing it removes the rule, and a target without a rule is
  // read back as "None" below, so the two places must change together.
  function choose(department: Target, target: RuleType): void {
    if (specialist) {
      // A specialist's rule is named by specialist and department together, a default rule by
      // department alone. The department is the target service of the row.
      const rule = { specialist, department };
      dispatch(target === "None" ? RemoveReassignmentRule(rule) : UpdateReassignmentRule({ ...rule, target }));
    } else if (target === "None") dispatch(RemoveDepartmentReassignmentRule({ department }));
    else dispatch(UpdateDepartmentReassignmentRule({ department, target }));
  }

  // Passes the specialist on to ruleFor as well, so that the lookup fits the rules picked above.
  // The fallback to "None" means that a target without a rule still has a radio checked.
  const list = (label: string, shown: Target[]): ReactNode => (
    <SettingsList label={label}>
      {shown.map((target) => (
        <TargetRule
          key={target.get("id")}
          target={target}
          value={ruleFor(rules, target, specialist)?.get("target") ?? "None"}
          onChoose={(value) => choose(target, value)}
        />
      ))}
    </SettingsList>
  );
  // A part without targets is left out along with its heading, and the button to show others
  // appears just when there are some.
  return (
    <>
      {own.length > 0 && list("This service", own)}
      {others.length > 0 && (
        <>
          {showsOthers && (
            <>
              <h3>Other Services</h3>
              {list("Other Services", others)}
            </>
          )}
          <div className={classes.more}>
            <Button type="link" aria-expanded={showsOthers} onClick={() => onShowOthers(!showsOthers)}>
              {showsOthers ? "Hide" : "Show"} other services
              <i className={`fa fa-arrow-${showsOthers ? "up" : "down"}`} aria-hidden="true" />
            </Button>
          </div>
        </>
      )}
    </>
  );
}

type TargetRuleProps = { target: Target; value: RuleType; onChoose: (value: RuleType) => void };

function TargetRule({ target, value, onChoose }: TargetRuleProps): ReactElement {
  const name = target.get("name");
  // The browser treats radios with one name as a single group, so each row needs a name of its
  // own; the visible service name might occur twice.
  const group = useId();
  // The chosen value is renamed on the way in, since `target` and `value` are already props here.
  // Key presses on a radio go to savesNothing, so that Enter doesn't submit the settings around
  // it.
  return (
    <li className={classes.target}>
      <div className={classes.service}>
        <strong>{name}</strong>
        <div>{target.get("hospitalName")}</div>
      </div>
      <Radio.Group
        name={group}
        className={classes.choices}
        aria-label={name}
        value={value}
        onChange={({ target: { value: chosen } }) => onChoose(chosen)}
      >
        {Object.entries(REASSIGNMENT_TYPE_LABELS).map(([type, label]) => (
          <Radio key={type} value={type} onKeyDown={savesNothing}>
            {label}
          </Radio>
        ))}
      </Radio.Group>
    </li>
  );
}
