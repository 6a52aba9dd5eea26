import type { List } from "immutable";
import type { CaseListEntry, ExternalEmailEntry } from "../records/CaseRecord";
import type { Persistent } from "../utils/persistent";

type ExternalCaseEmailProps = {
  call: Persistent<CaseListEntry>;
  externalHospitalEmails?: List<Persistent<ExternalEmailEntry>> | ExternalEmailEntry[];
};

/** The place of the line that tells whether a case reached a service outside the system by e-mail. */
export function ExternalCaseEmailComponent(_props: ExternalCaseEmailProps): null {
  return null;
}
