import { type ReactElement, type ReactNode, useDeferredValue } from "react";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { loadOf } from "../../reducers/loads";
import type { DeferredAction } from "../../utils/store/buildActions";
import { Loaded } from "../lists/Loaded";

type ReportedFiguresProps = StoreProps<CommonState> & {
  /** Of their loader. */
  name: string;
  fetch: () => DeferredAction<unknown>;
  /** Once they are there. */
  children: ReactNode;
};

/** The figures of one request, or what became of it. */
export function ReportedFigures({ store, dispatch, name, fetch, children }: ReportedFiguresProps): ReactElement {
  // To draw a year of them takes a while. What is typed or pressed beside them comes first.
  return useDeferredValue(
    <Loaded load={loadOf(store, name)} what="figures" onRetry={() => dispatch(fetch())}>
      {children}
    </Loaded>,
  );
}
