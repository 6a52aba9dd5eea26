/*
 * Takes the service from the case's outcome and asks which pathway or triage hub there should
 * receive the case. The pathways are narrowed for urgent cases, flattened into one list of items,
 * and the picked item is turned back into ids for ConfirmReassignOutcome. The same narrowed
 * service feeds both the list and the dispatched action, so the two agree. Nothing is shown while
 * the case or the outcome's service is absent.
 */
import { type ReactElement, useMemo, useState } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import { FOCUS_FIRST } from "../../common/components/dialogs/Dialog";
import type { CaseRecord, ReportOutcome } from "../../common/records/cases/CaseRecord";
import type { ServiceTarget } from "../../common/records/services/ServiceTarget";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { plain } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import type { SpecialistLiveCallState } from "../reducers/livecall/LiveCallState";
import { FIELDS_WILL_BE_CLEARED, hasAnswers } from "../utils/clearingFields";
import { type ItemGroup, ItemSelect } from "./TargetChoice/ItemSelect";
import { TargetDialog } from "./TargetChoice/TargetDialog";
import { idsOf, type Target } from "./TargetChoice/target";

const { ConfirmReassignOutcome } = LiveCallActions.Actions;

type ReassigningOutcomeModalProps = {
  reassigningOutcome: NonNullable<SpecialistLiveCallState["reassigningOutcome"]>;
  dispatch: Dispatch;
};

/** Asks for the pathway of a case whose outcome passes it on to another service. */
export function ReassigningOutcomeModal(props: ReassigningOutcomeModalProps): ReactElement | null {
  const { reassigningOutcome, dispatch } = props;
  // Holds the whole picked item, not just its id, so that confirm can read service, pathway and
  // hub from it. Undefined means nothing is picked, and the dialog is then not ready.
  const [destination, setDestination] = useState<Destination>();
  const redirected = reassigningOutcome.get("case");
  const call = useMemo(() => plain<CaseRecord>(redirected), [redirected]);
  const redirectOutcome = reassigningOutcome.get("redirectOutcome");
  const outcome = useMemo(() => plain<ReportOutcome>(redirectOutcome), [redirectOutcome]);
  const service = outcome?.redirectService?.department;
  // Placed after the hooks, which must run at each render even when there is nothing to show.
  if (!call || !service) return null;
  const { id } = call;

  // An explicit skipTip wins in both directions: true drops the question even if there are
  // answers, false asks it even if there are none. The draft's answers are looked at only when
  // skipTip is null or undefined.
  const isEmpty = reassigningOutcome.get("skipTip") ?? !hasAnswers(call.draftSummary?.fieldValues);
  const department = call.triageHubUrgent ? withUrgentHubsOnly(service) : service;

  // Confirming and cancelling share one action: a payload redirects the case, null calls it off.
  function confirm(): void {
    if (destination) dispatch(ConfirmReassignOutcome({ id, ...idsOf(destination), department, outcome }));
  }

  return (
    <TargetDialog
      title={`Redirecting case ${id}`}
      call={call}
      dispatch={dispatch}
      okLabel="Confirm"
      isReady={destination !== undefined}
      question={isEmpty ? undefined : FIELDS_WILL_BE_CLEARED}
      onChosen={confirm}
      onCancel={() => dispatch(ConfirmReassignOutcome(null))}
    >
      <p>
        Current Pathway : <b>{[call.department, call.pathway].filter(Boolean).join(" - ")}</b>
      </p>
      <LabelledField label="Please select a pathway from the dropdown list below:">
        {(fieldId) => (
          <ItemSelect
            {...FOCUS_FIRST}
            id={fieldId}
            prompt="-- Select a service--"
            groups={[destinationsIn(department, call.triageHubUrgent)]}
            value={destination}
            onChange={setDestination}
          />
        )}
      </LabelledField>
    </TargetDialog>
  );
}

/**
 * The id identifies an item within the dropdown; the ids sent on come from the Target part.
 */
type Destination = Target & { id: string; name: string };

/**
 * Works on copies, because the service belongs to the memoised outcome, which is dispatched as
 * well and must keep its full list of hubs.
 */
function withUrgentHubsOnly(service: ServiceTarget): ServiceTarget {
  const pathways = service.pathways?.map((pathway) => ({
    ...pathway,
    triageHubs: pathway.triageHubs?.filter(({ urgent }) => urgent),
  }));
  // Pathways left without an urgent hub drop out. If one pathway has an urgent and an ordinary hub
  // and another has only ordinary ones, the result is the first pathway with its urgent hub alone.
  return { ...service, pathways: pathways?.filter(({ triageHubs }) => triageHubs?.length) };
}

/** Each pathway, or each of its triage hubs; a service without any takes the case itself, unless it is urgent. */
function destinationsIn(service: ServiceTarget, isUrgent = false): ItemGroup<Destination> {
  const { name, hospitalName, pathways } = service;
  // An urgent case gets an empty list here, so nothing can be picked and the dialog never becomes
  // ready.
  if (!pathways?.length) return { items: isUrgent ? [] : [{ id: "service", name, service }] };
  const items = pathways.flatMap((pathway): Destination[] => {
    const target = { service, pathway };
    // The id is the pathway's own as text. Pathway 7 without hubs gives "7"; with hubs 2 and 3 it
    // gives "7/2" and "7/3" instead, so hubs with the same id under different pathways stay apart.
    if (!pathway.triageHubs?.length) return [{ ...target, id: `${pathway.id}`, name: pathway.name }];
    return pathway.triageHubs.map((triageHub) => ({
      ...target,
      triageHub,
      id: `${pathway.id}/${triageHub.id}`,
      name: `${pathway.name} (${triageHub.name})`,
    }));
  });
  // A missing hospital name is filtered out, so the label does not begin with a stray dash.
  return { label: [hospitalName, name].filter(Boolean).join(" - "), items };
}
