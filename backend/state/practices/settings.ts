import type { Id } from "../../../src/js/common/records/people/UserRecord";
import type { ServiceExclusion } from "../../../src/js/common/records/practices/AvailableServices";
import type { PracticeRecord } from "../../../src/js/common/records/practices/PracticeRecord";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import type { State } from "../State";

/** Who looks after a practice, and which. */
export type Managing = { state: State; manager: Person; practice: Organisation };

type Agreements = Pick<
  PracticeRecord,
  | "softwareLicenseAcceptUserName"
  | "softwareLicenseAcceptTime"
  | "dataProtectionProtocolAcceptUserName"
  | "dataProtectionProtocolAcceptTime"
>;

/** What a practice's managers see of it, and nobody else. */
export type PracticeSettings = Agreements &
  Pick<PracticeRecord, "contactEmail" | "primaryCareNetwork" | "locality" | "systemConfig" | "roles"> & {
    /** With it another system refers in the practice's name. */
    apiKey?: string;
    exclusions?: ServiceExclusion[];
    /** To all clinicians at once, by the services' ids. */
    closedServices?: Id[];
  };

/** `change` tells the readers of the practice's log. */
export function saveSettings(managing: Managing, settings: PracticeSettings, change: string): void {
  const { practice } = managing;
  practice.settings = { ...practice.settings, ...settings };
  noteChange(managing, change);
}

export function noteChange({ state, manager, practice }: Managing, change: string): void {
  state.journal.record({ event: "change_settings", person: manager, organisation: practice, change });
}
