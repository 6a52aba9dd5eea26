/*
 * Sentences that lists show in place of rows when they are empty, each a component without props,
 * and a choice between the two for cases.
 */
import type { ComponentType, ReactElement } from "react";
import { EmptyHint } from "../lists/NoResultFoundComponent";

export const NoOutstandingCasesComponent = (): ReactElement => (
  <EmptyHint text="No outstanding cases." className="emptyHint outstandingCase" />
);
export const NoCompletedCasesComponent = (): ReactElement => (
  <EmptyHint text="No completed cases." className="emptyHint" />
);
export const NoDraftFoundComponent = (): ReactElement => (
  <EmptyHint text="You have no cases in draft." className="emptyHint" />
);
export const NoCorrespondenceComponent = (): ReactElement => (
  <EmptyHint text="You have no correspondence." className="emptyHint" />
);
export const NoVirtualConsultationsComponent = (): ReactElement => (
  <EmptyHint text="You have no virtual consultations." className="emptyHint" />
);

/**
 * Gives back the component itself, not an element, so the caller still has to render it. Both are
 * module constants: React sees the same type at each render and doesn't mount the hint anew.
 */
export const NoResultFoundComponent = (outstanding: boolean): ComponentType =>
  outstanding ? NoOutstandingCasesComponent : NoCompletedCasesComponent;
