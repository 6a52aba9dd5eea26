import type { ReactElement, ReactNode } from "react";
import { Loaded } from "../../../common/components/lists/Loaded";
import type { Load } from "../../../common/reducers/loads";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import { SpecialistDashboardActions } from "../../actions/SpecialistDashboardActions";

/** What the panels have that one request fills together. */
export type FigureProps = { load: Load; dispatch: Dispatch };

type FiguresProps = FigureProps & {
  what: string;
  /** They are there, and of the week or period that is chosen. */
  areAsked: boolean;
  children?: ReactNode;
};

/** One panel's place among them: it fails only when it lacks what it needs. */
export function Figures({ load, dispatch, what, areAsked, children }: FiguresProps): ReactElement {
  const { FetchSpecialistAllData } = SpecialistDashboardActions.Actions;
  return (
    <Loaded
      load={areAsked ? "loaded" : load}
      what={what}
      onRetry={() => dispatch(FetchSpecialistAllData({ additionInfo: {} }))}
    >
      {children}
    </Loaded>
  );
}
