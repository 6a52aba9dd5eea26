/*
 * Shows a dialog in which the user picks the service that an addendum is created for. The finished
 * case and the service rules come from the store's `addAddendumCase`, while the choice itself
 * lives in local state until Create is pressed. Create sends the case id with the chosen ids,
 * hides the report in the lists and then closes the dialog.
 */
import { type ReactElement, useMemo, useState } from "react";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { ServiceTarget } from "../../common/records/services/ServiceTarget";
import { isSameId } from "../../common/reducers/caseRows";
import { currentManagingService, type SignedInUser } from "../../common/utils/session/currentOrganisation";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { dispatchToLists } from "../../common/utils/store/dispatchToLists";
import { plain } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import type { SpecialistLiveCallState } from "../reducers/livecall/LiveCallState";
import { addendumQuestion } from "../utils/addendumQuestion";
import { TargetChoice } from "./TargetChoice";
import { TargetDialog } from "./TargetChoice/TargetDialog";
import { idsOf, isComplete, type Target } from "./TargetChoice/target";

const { AddAddendum, CancelAddaddendumCase } = LiveCallActions.Actions;

type AddendumCaseReSelectorModalProps = {
  addAddendumCase: NonNullable<SpecialistLiveCallState["addAddendumCase"]>;
  me: SignedInUser;
  dispatch: Dispatch;
};

/** Asks for which service, and where in it, something is added to a finished report. */
export function AddendumCaseReSelectorModal(props: AddendumCaseReSelectorModalProps): ReactElement | null {
  const { addAddendumCase, me, dispatch } = props;
  const [target, setTarget] = useState<Target>({});
  const reported = addAddendumCase.get("case");
  // The memo keeps `call` the same object between renders for as long as the store holds the same
  // record.
  const call = useMemo(() => plain<CaseRecord>(reported), [reported]);
  const rules = addAddendumCase.get("rules");
  // Without rules the list is empty, so there is nothing to choose.
  const services = useMemo(() => offeredTo(me, (rules?.toJS() ?? []) as ServiceTarget[]), [me, rules]);
  // This return has to stay below the hooks, because React needs the same hooks to run in each
  // render.
  if (!call) return null;
  const { id } = call;

  function create(): void {
    dispatch(AddAddendum({ id, ...idsOf(target) }));
    dispatchToLists(dispatch, (lists) => lists.HideReport());
    // Cancel dispatches this action too, so both ways out leave the dialog alike.
    dispatch(CancelAddaddendumCase());
  }

  return (
    <TargetDialog
      title={`Addendum case ${id}`}
      call={call}
      dispatch={dispatch}
      okLabel="Create"
      isReady={isComplete(target)}
      question={addendumQuestion(call)}
      onChosen={create}
      onCancel={() => dispatch(CancelAddaddendumCase())}
    >
      <TargetChoice
        label="Select a service to create addendum"
        services={services}
        target={target}
        onChange={setTarget}
      />
    </TargetDialog>
  );
}

/** A service that sees the cases of others first adds to reports for itself only, and nobody else does it for one. */
function offeredTo(me: SignedInUser, services: ServiceTarget[]): ServiceTarget[] {
  // With services 5, 7 and 9 offered and 7 as the current one, 7 gets just itself if it has
  // intermediate services. If it has none, it gets those of the three that have none either.
  const current = currentManagingService(me);
  if (!current) return [];
  if (current.get("intermediateServices")?.size) return services.filter(({ id }) => isSameId(id, current.get("id")));
  return services.filter(({ intermediateServices }) => !intermediateServices?.length);
}
