import type { ReactElement, ReactNode } from "react";
import { CollapsiblePanel } from "../../../common/components/frame/CollapsiblePanel";
import { ScreenHeading } from "../../../common/components/frame/ScreenHeading";

type ReportPanelProps = { isPreview: boolean; children: ReactNode };

/** Where a specialist writes to the referrer, and reads it once more before it is sent. */
export function ReportPanel({ isPreview, children }: ReportPanelProps): ReactElement {
  const heading = isPreview ? (
    <ScreenHeading key="preview" level="h2" always>
      Please confirm the reply below
    </ScreenHeading>
  ) : (
    <ScreenHeading key="editor" level="h2">
      Please enter your response below
    </ScreenHeading>
  );
  return (
    <CollapsiblePanel header={heading} highlightedHeader>
      {children}
    </CollapsiblePanel>
  );
}
