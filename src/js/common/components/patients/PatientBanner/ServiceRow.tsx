import type { ReactElement, ReactNode } from "react";
import { PatientBannerZone2Col, ProviderInfo, ProviderInfoValue, ProviderRowLine } from "./blocks";

type ServiceRowProps = {
  /** Left out where it goes without saying. */
  provider?: string;
  service: string;
  pathway?: string;
  triageHub?: string;
  compact?: boolean;
  /** What is to be known of it beside its names. */
  children?: ReactNode;
};

/** Where a case goes, below its patient. */
export function ServiceRow({
  provider,
  service,
  pathway,
  triageHub,
  compact,
  children,
}: ServiceRowProps): ReactElement {
  const hub = triageHub ? ` (${triageHub})` : "";
  const fields: [label: string, value: string | undefined][] = [
    ["Provider:", provider],
    ["Service:", service],
    ["Pathway:", pathway && pathway + hub],
  ];
  return (
    <PatientBannerZone2Col compact={compact}>
      <ProviderRowLine>
        {fields.map(
          ([label, value]) =>
            value && (
              <ProviderInfo key={label} leftAligned>
                {label} <ProviderInfoValue>{value}</ProviderInfoValue>
              </ProviderInfo>
            ),
        )}
        {children}
      </ProviderRowLine>
    </PatientBannerZone2Col>
  );
}
