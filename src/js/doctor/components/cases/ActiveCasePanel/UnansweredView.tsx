/*
 * Tells that no specialist answered, and offers another try or the end. `TryAgain` goes out
 * without arguments: unlike `CancelledView`, this view chooses neither a way of calling nor
 * whether it is a new call.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { LiveCallActions } from "../../../actions/LiveCallActions";
import type { CaseViewProps } from ".";
import { CaseNews } from "./CaseNews";

const { Cancel, TryAgain } = LiveCallActions.Actions;

/** Everybody was rung, and nobody answered. */
export function UnansweredView({ dispatch }: Pick<CaseViewProps, "dispatch">): ReactElement {
  return (
    <>
      <CaseNews icon="phone_missed" title="Unfortunately no specialists at present are available to answer calls." />
      <Button type="primary" block size="large" onClick={() => dispatch(TryAgain())}>
        Try again
      </Button>
      <Button block size="large" onClick={() => dispatch(Cancel())}>
        Finish
      </Button>
    </>
  );
}
