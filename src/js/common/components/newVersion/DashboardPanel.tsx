import type { ReactElement, ReactNode } from "react";
import { PanelCard, type PanelProps } from "../frame/PanelCard";

type DashboardPanelProps = PanelProps & {
  /** Always shown. */
  titleButton?: ReactNode;
};

/** A titled card of a management page, folded by its title alone. */
export function DashboardPanel({ titleButton, ...panel }: DashboardPanelProps): ReactElement {
  return <PanelCard {...panel} controls={() => titleButton} footerFirst />;
}
