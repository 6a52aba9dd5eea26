import { memo, type ReactElement, type ReactNode } from "react";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { classNames } from "../../utils/screen/styled";
import { InactivityMonitoringGrid } from "../InactivityMonitoringGrid";
import { useIsAtWork } from "../InactivityMonitoringGrid/useActivity";
import { LostAccess } from "../people/LostAccess";
import { AccountOverlays } from "./AccountOverlays";
import { ErrorBoundary } from "./ErrorBoundary";
import { StatusReportBar } from "./StatusReportBar";

type PageFrameProps = StoreProps<CommonState> & {
  className?: string;
  header: ReactNode;
  /** A line below the header. */
  notice?: ReactNode;
  /** Beside the content. */
  sidebar?: ReactNode;
  /** What can lie over the page, beside what lies over every page; later ones lie above earlier ones. */
  overlays?: ReactNode;
  /** The work area that is open. */
  children: ReactNode;
};

/** On narrow screens the header stays at the top, and other things stay below it. */
function publishHeight(header: HTMLElement | null): (() => void) | undefined {
  if (!header) return undefined;
  const observer = new ResizeObserver(() => {
    document.documentElement.style.setProperty("--header-height", `${header.offsetHeight}px`);
  });
  observer.observe(header);
  return () => observer.disconnect();
}

type StillProps = { isStill: boolean; children: ReactNode };

/** A late answer opens nothing in a page that is withdrawn; what was there is there again when it comes back. */
const Still = memo(
  ({ children }: StillProps) => children,
  (_former, { isStill }) => isStill,
);

/** What surrounds the work on every page with somebody signed in. */
export function PageFrame(props: PageFrameProps): ReactElement {
  const { store, dispatch, className, header, notice, sidebar, overlays, children } = props;
  const ui = store.get("ui");
  const loss = store.get("user").get("lostAccess");
  // A conversation is not cut short.
  const isTalking = useIsAtWork();
  const isWithdrawn = Boolean(loss?.place) && !isTalking;
  return (
    <InactivityMonitoringGrid
      user={store.get("user")}
      dispatch={dispatch}
      className={classNames(
        "modern",
        ui.get("showMenu") && "showMenu",
        ui.get("showDetail") && "showDetail",
        className,
      )}
    >
      <div ref={publishHeight} className="header-row">
        {header}
        <StatusReportBar store={store} dispatch={dispatch} />
        {loss && <LostAccess loss={loss} isWithdrawn={isWithdrawn} dispatch={dispatch} />}
      </div>
      {notice}
      <div className="content-row">
        {sidebar}
        <main className="content-col">
          <div className="content">
            <Still isStill={isWithdrawn}>
              <ErrorBoundary source={store}>{children}</ErrorBoundary>
            </Still>
          </div>
        </main>
      </div>
      <Still isStill={isWithdrawn}>{overlays}</Still>
      <AccountOverlays store={store} dispatch={dispatch} />
    </InactivityMonitoringGrid>
  );
}
