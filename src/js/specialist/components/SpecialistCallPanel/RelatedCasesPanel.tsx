/*
 * Turns over the reports of related cases with two arrows, keeping only the chosen position as
 * state. The position is fitted to the list on each render, and the arrows count from the fitted
 * one.
 */
import { Button } from "antd";
import { type ReactElement, useState } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import type { CaseRecord } from "../../../common/records/cases/CaseRecord";
import { isSameId } from "../../../common/reducers/caseRows";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { momentText } from "../../utils/momentText";
import { SpecialistReportPreview } from "../SpecialistReportPreview";
import classes from "./RelatedCasesPanel.module.css";

type RelatedCasesPanelProps = { call: Pick<CaseRecord, "id" | "previousConsultations">; dispatch: Dispatch };

/** The reports of other cases that this one refers to, one at a time. */
export function RelatedCasesPanel({ call, dispatch }: RelatedCasesPanelProps): ReactElement | null {
  const [chosen, setChosen] = useState(0);
  const cases = call.previousConsultations?.cases ?? [];
  // If 3 was chosen and the list has shrunk to two cases, this gives 1. An empty list gives -1,
  // where nothing is found, so the panel stays away.
  const index = Math.min(chosen, cases.length - 1);
  const shown = cases[index];
  if (!shown) return null;
  const { id, dateCreated, department } = shown;

  // At index 0 the left arrow looks at index -1, finds no case and is disabled, so a press can't
  // leave the list.
  const arrow = (label: string, glyph: string, step: number): ReactElement => (
    <Button
      type="text"
      aria-label={label}
      disabled={!cases[index + step]}
      icon={<i className={`fa fa-angle-${glyph}`} aria-hidden="true" />}
      onClick={() => setChosen(index + step)}
    />
  );
  // The key mounts a new preview for each case, so no state of the former report carries over.
  return (
    <CollapsiblePanel header="Related Cases" collapsible defaultExpanded>
      <div className={classes.controls}>
        {arrow("Previous case", "left", -1)}
        <span aria-live="polite">
          Case {id} ({momentText(dateCreated)}) - {department}
        </span>
        {arrow("Next case", "right", 1)}
      </div>
      <SpecialistReportPreview key={id} call={shown} dispatch={dispatch} hideConversations={isSameId(id, call.id)} />
    </CollapsiblePanel>
  );
}
