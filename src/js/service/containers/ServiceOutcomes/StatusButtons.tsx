/*
 * Offers the steps that a patient's present status allows and dispatches the chosen one. `STEPS`
 * maps each status to its buttons: an expected patient can only arrive, an arrived one can move on
 * or go back, and the other three can only return to arrived. A step forward asks for confirmation
 * first, while "Undo" goes straight through. The change carries the status on the row as `former`,
 * so that an outdated list can be recognised.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { confirmed } from "../../../common/actions/confirmed";
import type { PatientFlowStatus } from "../../../common/records/cases/PatientFlow";
import { firstClick } from "../../../common/utils/screen/firstClick";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { ServiceActions } from "../../actions/ServiceActions";
import type { Row } from "./columns";
import classes from "./ServiceOutcomes.module.css";

const { UpdateOutcomeStatus } = ServiceActions.Actions;

type Step = { status: PatientFlowStatus; label: string; glyph: string };

const BACK = { label: "Undo", glyph: "undo" };
const BACK_TO_ARRIVED: Step[] = [{ ...BACK, status: "Arrived" }];

/** What can happen to a patient next. */
const STEPS: Record<PatientFlowStatus, Step[]> = {
  Expected: [{ status: "Arrived", label: "Change to Arrived", glyph: "sign-in" }],
  Arrived: [
    { status: "Admitted", label: "Admitted", glyph: "user-md" },
    { status: "Discharged", label: "Discharged", glyph: "sign-out" },
    { status: "Transferred", label: "Transferred", glyph: "random" },
    { ...BACK, status: "Expected" },
  ],
  Admitted: BACK_TO_ARRIVED,
  Discharged: BACK_TO_ARRIVED,
  Transferred: BACK_TO_ARRIVED,
};

export function StatusButtons({ row, dispatch }: { row: Row; dispatch: Dispatch }): ReactElement {
  // The cast hides that a row may have no summary; the fallback below then gives no buttons.
  const former = row.get("summary")?.get("outcomeStatus") as PatientFlowStatus;
  const steps = STEPS[former] ?? [];

  async function take({ status, label }: Step): Promise<void> {
    const name = row.get("patient")?.get("patientRecord")?.get("fullName") ?? "";
    const message = `Are you sure you want to mark patient ${name} as ${status.toLowerCase()}?`;
    // Any answer but `true` leaves the patient as they were.
    if (label !== BACK.label && (await confirmed({ dispatch }, { message })) !== true) return;
    dispatch(UpdateOutcomeStatus({ id: row.get("id"), status, former }));
  }
  return (
    <div className={classes.steps}>
      {steps.map((step) => (
        <Button
          key={step.status}
          size="small"
          title={`Mark patient as ${step.status.toLowerCase()}`}
          icon={<i className={`fa fa-${step.glyph}`} aria-hidden="true" />}
          onClick={firstClick(() => take(step))}
        >
          {step.label}
        </Button>
      ))}
    </div>
  );
}
