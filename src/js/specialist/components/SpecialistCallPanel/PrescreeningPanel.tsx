/*
 * Puts the pre-screening answers into their form template and shows the result read-only; without
 * a template nothing is rendered, even if there are answers.
 */
import { type ReactElement, useMemo } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { ReferralFormGrid } from "../../../common/components/ReferralFormGrid";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { answeredForm } from "./answeredForm";
import type { Referral } from "./referral";

/** What the referrer had to answer before the service could be chosen. */
export function PrescreeningPanel({ call, dispatch }: { call: Referral; dispatch: Dispatch }): ReactElement | null {
  const { prescreenFormTemplate: template, prescreenFieldValues: answers } = call;
  // Depends on the template and the answers alone, so other changes to the call do not build the
  // form anew.
  const form = useMemo(() => template && answeredForm(template, answers), [template, answers]);
  if (!form) return null;
  return (
    <CollapsiblePanel header="Pre-screening" collapsible defaultExpanded>
      <ReferralFormGrid form={form} responsive readonly hideStaticText dispatch={dispatch} />
    </CollapsiblePanel>
  );
}
