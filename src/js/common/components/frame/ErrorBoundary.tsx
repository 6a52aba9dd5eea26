import { Button } from "antd";
import { Component, type ReactNode } from "react";
import { reloadPage } from "../../utils/pages/openPage";
import classes from "./ErrorBoundary.module.css";

type ErrorBoundaryProps = {
  /** What the children are drawn from: they are tried again with every other value. */
  source: unknown;
  children: ReactNode;
};

type ErrorBoundaryState = { failed: boolean; source: unknown };

/** What cannot be drawn gives way to a word about it, and takes nothing else from the page. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, ErrorBoundaryState> {
  override state: ErrorBoundaryState = { failed: false, source: this.props.source };

  static getDerivedStateFromError(): Partial<ErrorBoundaryState> {
    return { failed: true };
  }

  static getDerivedStateFromProps(
    { source }: ErrorBoundaryProps,
    former: ErrorBoundaryState,
  ): ErrorBoundaryState | null {
    return source === former.source ? null : { failed: false, source };
  }

  override render(): ReactNode {
    if (!this.state.failed) return this.props.children;
    return (
      <div className={classes.failure} role="alert">
        <p>This could not be shown. Please choose something else, or load the page again.</p>
        <Button onClick={reloadPage}>Load again</Button>
      </div>
    );
  }
}
