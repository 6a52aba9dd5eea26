/*
 * Shows a tab for the service's default rules and one for each specialist, with buttons that
 * discard, save or reset what the open tab holds. The chosen tab is local state, from which each
 * render works out whose rules are meant and which actions the buttons dispatch. The rules
 * themselves live in the store: TargetRules dispatches the edits, so discarding and saving pass no
 * rules along.
 */
import { Button } from "antd";
import { List, type MapOf } from "immutable";
import { type ReactElement, type ReactNode, useState } from "react";
import { DoctorAvatar } from "../../../../../common/components/DoctorAvatar";
import { Tabs } from "../../../../../common/components/frame/Tabs";
import { EmptyListNotice } from "../../../../../common/components/lists/EmptyListNotice";
import type { ServiceRecord, ServiceUserEntry } from "../../../../../common/records/services/ServiceRecord";
import type { Dispatch } from "../../../../../common/utils/store/buildActions";
import type { Persistent } from "../../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../../actions/ServiceActions";
import type { RuleSet } from "../../../../utils/reassignmentRules";
import classes from "./ReassignmentRuleSettings.module.css";
import { TargetRules } from "./TargetRules";

const {
  ResetReassignmentRule,
  ResetServiceReassignmentRule,
  ResetToDefaultRules,
  SaveReassignmentRuleNow,
  SaveServiceReassignmentRuleNow,
} = ServiceActions.Actions;

type Specialist = Persistent<ServiceUserEntry>;

type RuleSetsProps = { service: Persistent<ServiceRecord>; reassignmentRules: MapOf<RuleSet>; dispatch: Dispatch };

/**
 * Shares the key space of the tabs with specialists' ids written as text, so it must stay a word
 * that can't be an id.
 */
const ALL_USERS = "allUsers";

const keyOf = (specialist: Specialist): string => String(specialist.get("id"));
/**
 * Turns a missing flag into false, so that sorting and counting see just two groups.
 */
const hasOwnRules = (specialist: Specialist): boolean => Boolean(specialist.get("ifCustomerRule"));

/** The service's rules, and those of each specialist who has some instead. */
export function RuleSets({ service, reassignmentRules, dispatch }: RuleSetsProps): ReactElement {
  const specialists = service.get("specialists") ?? List<Specialist>();
  const [chosen, setChosen] = useState<string>();
  const [showsOthers, setShowsOthers] = useState(false);
  // Falls back to the first specialist of the unsorted list while nobody is chosen, or when the
  // chosen one has left the list. That need not be the first tab, as the tabs are sorted. The
  // fallback applies to ALL_USERS too, so `isDefault` has to be asked before `specialist` is
  // relied on.
  const specialist = specialists.find((one) => keyOf(one) === chosen) ?? specialists.first();
  // Asks for at least one specialist because the tabs, including that of the default rules, are
  // shown just then; otherwise a notice takes their place.
  const isDefault = chosen === ALL_USERS && !specialists.isEmpty();

  // Default rules and a specialist's rules have separate actions, so discard and save must both go
  // by the same `isDefault` as the open tab.
  const discard = (): unknown => dispatch(isDefault ? ResetServiceReassignmentRule() : ResetReassignmentRule());
  // countBy gives a Map from true and false to the number of specialists in each group, not a
  // single number. One specialist with own rules and two without give true: 1 and false: 2; a
  // group with nobody in it has no key.
  const save = (): unknown =>
    dispatch(
      isDefault
        ? SaveServiceReassignmentRuleNow({ ifDefaultCount: specialists.countBy(hasOwnRules) })
        : SaveReassignmentRuleNow(),
    );
  // Without an argument this gives the service's own rules. The switch for other services is
  // shared, so it stays as it was set when the tab changes.
  const rulesOf = (one?: Specialist): ReactNode => (
    <TargetRules
      serviceId={service.get("id")}
      reassignmentRules={reassignmentRules}
      specialist={one}
      showsOthers={showsOthers}
      onShowOthers={setShowsOthers}
      dispatch={dispatch}
    />
  );
  // Sorts by name first and by group second: sortBy is stable, so names stay in order within each
  // group. False comes before true, hence the negation to put own rules on top. Ann (default), Bea
  // (own) and Cal (own) become Bea, Cal, Ann; with the two sorts swapped the names would decide
  // first.
  const inOrder = specialists.sortBy((one) => one.get("name") ?? "").sortBy((one) => !hasOwnRules(one));
  // Resetting is offered just for a specialist with own rules, as the others are on the default
  // rules already.
  return (
    <>
      <div className={classes.buttons}>
        <Button icon={<i className="fa fa-trash-o" aria-hidden="true" />} onClick={discard}>
          Discard changed
        </Button>
        <Button type="primary" icon={<i className="fa fa-floppy-o" aria-hidden="true" />} onClick={save}>
          Save changes
        </Button>
        {!isDefault && specialist && hasOwnRules(specialist) && (
          <Button
            className={classes.reset}
            icon={<i className="fa fa-rotate-left" aria-hidden="true" />}
            onClick={() => dispatch(ResetToDefaultRules(specialist.get("id")))}
          >
            Reset to default rules
          </Button>
        )}
      </div>
      {specialist ? (
        <Tabs
          type="list"
          shown={isDefault ? ALL_USERS : keyOf(specialist)}
          onChange={setChosen}
          items={[
            { key: ALL_USERS, label: <span className={classes.default}>Default rules</span>, children: rulesOf() },
            ...inOrder.map((one) => ({
              key: keyOf(one),
              label: <SpecialistLabel specialist={one} />,
              children: rulesOf(one),
            })),
          ]}
        />
      ) : (
        <EmptyListNotice glyph="info-circle">No specialists have been registered with this service</EmptyListNotice>
      )}
    </>
  );
}

function SpecialistLabel({ specialist }: { specialist: Specialist }): ReactElement {
  const isOwn = hasOwnRules(specialist);
  return (
    <DoctorAvatar user={specialist} small hideOverlay captionTextAlign="start" caption={specialist.get("name")}>
      <div className={isOwn ? classes.custom : classes.default}>{isOwn ? "Custom rules" : "Default rules"}</div>
    </DoctorAvatar>
  );
}
