/*
 * Draws the patient banner and, below it, at most one row about where the case is going. While the
 * service is being chosen that row names the provider; in other steps a ServiceRow takes its place
 * once a service is given. Props not named here go on to PatientBanner as they are. The date
 * helpers, labels and blocks are exported again, so they can be imported from here too.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { ContactThumbnail, PatientBanner, type PatientBannerProps, PhoneImg } from ".";
import { PatientBannerZone2Col, ProviderInfo, ProviderInfoValue, ProviderRowLine } from "./blocks";
import { ServiceRow } from "./ServiceRow";

export { age, ageLabel, dateOfBirthLabel } from "../../../utils/cases/patientDates";
export { GENDER_LABELS } from "../../../utils/texts/genderLabels";
export * from "./blocks";
export { ContactThumbnail, PatientBanner, PhoneImg };

/** What the banner reads of the case being built. */
type CaseBeingBuilt = {
  step: number;
  selectHospital?: { hospitalName?: string };
  showSelector?: boolean;
  providerName?: string;
  pendingCall?: { hospital?: string };
  hospitals?: unknown[];
};

type PatientInfoInlineProps = PatientBannerProps & {
  /** Needed with `service`. */
  newCall?: CaseBeingBuilt;
  service?: string;
  pathway?: string;
  triageHub?: string;
  /**
   * Called with `true` when Change is pressed; that button is drawn only when there is more than
   * one hospital to choose from.
   */
  onSwitchHospitalChoose?: (open: boolean) => void;
  hideTopSection?: boolean;
  compact?: boolean;
};

const CHOOSING_SERVICE = 2;

/** The patient, and below it the provider, service and pathway chosen so far. */
export function PatientInfoInline({
  newCall,
  service,
  pathway,
  triageHub,
  onSwitchHospitalChoose,
  hideTopSection,
  compact,
  ...banner
}: PatientInfoInlineProps): ReactElement {
  // The first value that is neither null nor undefined wins, so an empty `providerName` still
  // counts as given and ends the search.
  const provider = newCall?.providerName ?? newCall?.pendingCall?.hospital ?? newCall?.selectHospital?.hospitalName;
  // False without `newCall`, so a service given alone still gets its row.
  const choosingService = newCall?.step === CHOOSING_SERVICE;

  return (
    <div>
      {!hideTopSection && <PatientBanner {...banner} />}
      {choosingService && newCall.selectHospital && !newCall.showSelector && (
        <PatientBannerZone2Col compact={compact}>
          <ProviderRowLine>
            <ProviderInfo leftAligned>
              Provider: <ProviderInfoValue>{provider}</ProviderInfoValue>
              {(newCall.hospitals?.length ?? 0) > 1 && (
                <Button type="link" size="small" onClick={() => onSwitchHospitalChoose?.(true)}>
                  Change
                </Button>
              )}
            </ProviderInfo>
          </ProviderRowLine>
        </PatientBannerZone2Col>
      )}
      {service && !choosingService && (
        <ServiceRow provider={provider} service={service} pathway={pathway} triageHub={triageHub} compact={compact} />
      )}
    </div>
  );
}
