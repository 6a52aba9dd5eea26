import { useEffect, useState } from "react";
import { placeOnScreen } from "../../../../common/actions/placeOnScreen";
import type { CareRecordAnswer } from "../../../../common/records/CareRecordAnswer";
import type { Id } from "../../../../common/records/UserRecord";
import { ISO_DATE } from "../../../../common/utils/dates";
import { failureOf, http } from "../../../../common/utils/http";
import { type DateRange, Record_List } from "./Record_List";
import { refusalTexts } from "./refusalTexts";

export type CareRecordOwner = {
  patientRecordId?: Id;
  practiceId?: Id;
  /** The specialist's service. */
  hospitalDepartmentId?: Id;
  /** The service that a referrer's case is for. */
  checkHospitalDepartmentId?: Id;
};

type CareRecord = {
  /** The latest answer; none before the first. */
  answer?: CareRecordAnswer;
  busy: boolean;
  /** The open section, by its place in the list. */
  activeKey?: number;
  /** What the open section was asked for. */
  asked: DateRange;
  searchRecordData: (key?: number, start?: DateRange["start"], end?: DateRange["end"]) => Promise<void>;
};

/** Belongs to no section: asks only whether there is a record to be seen. */
const AVAILABILITY = -1;

/** The patient's record at their practice, fetched a section at a time and kept no longer than it is shown. */
export function useCareRecord(owner: CareRecordOwner): CareRecord {
  const [answer, setAnswer] = useState<CareRecordAnswer>();
  const [busy, setBusy] = useState(true);
  const [activeKey, setActiveKey] = useState<number>();
  const [asked, setAsked] = useState<DateRange>({ start: null, end: null });
  const [claimPanel] = useState(placeOnScreen);

  async function searchRecordData(key?: number, start: DateRange["start"] = null, end: DateRange["end"] = null) {
    setActiveKey(key);
    if (key === undefined) return;
    setBusy(true);
    setAsked({ start, end });
    const isLatest = claimPanel();
    const { code, display } = Record_List[key] ?? {};
    const received = await fetchSection({
      patientRecordId: owner.patientRecordId,
      code,
      display,
      practiceId: owner.practiceId,
      hospitalDepartmentId: owner.hospitalDepartmentId,
      start: start?.format(ISO_DATE),
      end: end?.format(ISO_DATE),
      checkHospitalDepartmentId: owner.checkHospitalDepartmentId,
    });
    if (!isLatest()) return;
    if (!received.success && !refusalTexts.has(received.code)) {
      console.error(`GP Connect record: ${received.code}, ${received.error}`);
    }
    setAnswer(received);
    setBusy(false);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once, when the panel comes on screen
  useEffect(() => {
    void searchRecordData(AVAILABILITY);
    // What arrives after the panel has gone is nobody's.
    return () => void claimPanel();
  }, []);

  return { answer, busy, activeKey, asked, searchRecordData };
}

async function fetchSection(fields: Record<string, unknown>): Promise<CareRecordAnswer> {
  try {
    return await http.post<CareRecordAnswer>("/api/gpc/carerecord", fields);
  } catch (error) {
    const { status } = failureOf(error);
    return { success: false, code: "unknown", error: `[${status}] Unknown error. Please try again later.` };
  }
}
