import type { ComponentType, ReactElement } from "react";
import { classNames } from "../../utils/styled";
import classes from "../NoResultFoundComponent.module.css";

/** What stands in place of a list that has nothing to show. */
function EmptyHint({ text, className }: { text: string; className?: string }): ReactElement {
  return (
    <div className={classNames("emptyHint", className, classes.hint)}>
      <h5>{text}</h5>
    </div>
  );
}

export const NoOutstandingCasesComponent = (): ReactElement => (
  <EmptyHint text="No outstanding cases." className="outstandingCase" />
);
export const NoCompletedCasesComponent = (): ReactElement => <EmptyHint text="No completed cases." />;
export const NoDraftFoundComponent = (): ReactElement => <EmptyHint text="You have no cases in draft." />;
export const NoCorrespondenceComponent = (): ReactElement => <EmptyHint text="You have no correspondence." />;
export const NoVirtualConsultationsComponent = (): ReactElement => (
  <EmptyHint text="You have no virtual consultations." />
);

export const NoResultFoundComponent = (outstanding: boolean): ComponentType =>
  outstanding ? NoOutstandingCasesComponent : NoCompletedCasesComponent;
