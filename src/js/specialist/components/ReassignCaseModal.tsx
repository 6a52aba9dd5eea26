/*
 * Builds a redirect for one case out of successive picks and dispatches it as ReassignCase. The
 * services on offer come from the rules held in reassigningCase, and the rule of the picked
 * service settles whether a recipient or a specialist must be picked too. Those picks share one
 * state object, while the matching rule, the recipient and the readiness are worked out again at
 * each render, so they cannot drift from it. Cancelling dispatches CancelReassigningCase.
 */
import { type ReactElement, useMemo, useState } from "react";
import { LabelledField } from "../../common/components/controls/LabelledField";
import type { CaseRecord } from "../../common/records/cases/CaseRecord";
import type { ReassignmentRule } from "../../common/records/services/ServiceTarget";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { plain } from "../../common/utils/store/persistent";
import { LiveCallActions } from "../actions/LiveCallActions";
import type { SpecialistLiveCallState } from "../reducers/livecall/LiveCallState";
import { FIELDS_WILL_BE_CLEARED } from "../utils/clearingFields";
import { TargetChoice } from "./TargetChoice";
import { ItemSelect } from "./TargetChoice/ItemSelect";
import { TargetDialog } from "./TargetChoice/TargetDialog";
import { idsOf, isComplete, type Target } from "./TargetChoice/target";

const { CancelReassigningCase, ReassignCase } = LiveCallActions.Actions;

type Recipient = { id: "Inbox" | "Specialist"; name: string };

const RECIPIENTS: Recipient[] = [
  { id: "Inbox", name: "Shared inbox" },
  { id: "Specialist", name: "Selected specialist" },
];

/**
 * The specialist list is optional on a department, so undefined is stripped before the element
 * type is taken.
 */
type Specialist = NonNullable<ReassignmentRule["targetDepartment"]["specialists"]>[number];
/**
 * Fields are optional because the choice starts empty and fills up pick by pick.
 */
type Choice = Target & { recipient?: Recipient; specialist?: Specialist };

type ReassignCaseModalProps = {
  reassigningCase: NonNullable<SpecialistLiveCallState["reassigningCase"]>;
  dispatch: Dispatch;
};

/** Asks for the service that a case is redirected to, and where the service lets choose, for who gets it there. */
export function ReassignCaseModal({ reassigningCase, dispatch }: ReassignCaseModalProps): ReactElement | null {
  const [choice, setChoice] = useState<Choice>({});
  const redirected = reassigningCase.get("case");
  const call = useMemo(() => plain<CaseRecord>(redirected), [redirected]);
  const allowed = reassigningCase.get("rules");
  // Memoised for identity as well as cost: toJS builds new objects at each call, and the rule
  // lookup below compares departments with ===. Rebuilt rules would no longer match the service
  // already held in the choice.
  const rules = useMemo(() => (allowed?.toJS() ?? []) as ReassignmentRule[], [allowed]);
  // The return has to stay below the hooks, since React needs the same hooks in the same order at
  // each render.
  if (!call) return null;
  const { id } = call;

  const { service, recipient, specialist } = choice;
  const rule = rules.find(({ targetDepartment }) => targetDepartment === service);
  // A rule for "All" leaves the recipient to the user, so this is undefined until one is picked; a
  // rule for "Inbox" gives "Inbox" at once, without that field being shown. With no service picked
  // there is no rule, and the result is undefined.
  const sendTo = rule?.target === "All" ? recipient?.id : rule?.target;
  // "Specialist" also needs a person, "Inbox" needs nothing more, and an undefined recipient keeps
  // the dialog from being ready.
  const isReady = isComplete(choice) && (sendTo === "Specialist" ? Boolean(specialist) : sendTo === "Inbox");

  function redirect(): void {
    // An unpicked specialist is sent as explicit nulls. These keys are spread after idsOf in the
    // dispatch, so they win over any of the same name.
    const chosen = { department: service, specialistId: specialist?.id ?? null, specialist: specialist ?? null };
    dispatch(ReassignCase({ id, ...idsOf(choice), ...chosen }));
  }

  return (
    <TargetDialog
      title={`Redirecting case ${id}`}
      call={call}
      dispatch={dispatch}
      okLabel="Redirect"
      isReady={isReady}
      question={reassigningCase.get("skipTip") ? undefined : FIELDS_WILL_BE_CLEARED}
      onChosen={redirect}
      onCancel={() => dispatch(CancelReassigningCase())}
    >
      <TargetChoice
        label="Select a service to redirect this case"
        services={rules.map(({ targetDepartment }) => targetDepartment)}
        target={choice}
        onChange={setChoice}
      />
      {rule?.target === "All" && (
        <LabelledField label="Send to">
          {(fieldId) => (
            <ItemSelect
              id={fieldId}
              prompt="- Select -"
              groups={[{ items: RECIPIENTS }]}
              value={recipient}
              onChange={(chosen) => setChoice({ ...choice, recipient: chosen, specialist: undefined })}
            />
          )}
        </LabelledField>
      )}
      {sendTo === "Specialist" && (
        <LabelledField label="Select a specialist">
          {(fieldId) => (
            <ItemSelect
              id={fieldId}
              prompt="- Select -"
              groups={[{ items: service?.specialists ?? [] }]}
              value={specialist}
              onChange={(chosen) => setChoice({ ...choice, specialist: chosen })}
            />
          )}
        </LabelledField>
      )}
    </TargetDialog>
  );
}
