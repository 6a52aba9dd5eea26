import { useEffect, useState } from "react";
import { reportFailure } from "../../../../common/actions/attempt";
import type { CareRecordAnswer } from "../../../../common/records/patients/CareRecordAnswer";
import type { Id } from "../../../../common/records/people/UserRecord";
import type { Load } from "../../../../common/reducers/loads";
import { http } from "../../../../common/utils/server/http";
import { useAnswerPlace } from "../../../../common/utils/server/useAnswerPlace";
import { ISO_DATE } from "../../../../common/utils/times/dates";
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
  /** How far the latest request is; nothing before the first one has ended. */
  load?: Load;
  /** What the practice said last. */
  answer?: CareRecordAnswer;
  /** The open section, by its place in the list. */
  activeKey?: number;
  /** What the open section was asked for. */
  asked: DateRange;
  searchRecordData: (key?: number, start?: DateRange["start"], end?: DateRange["end"]) => Promise<void>;
};

/** Belongs to no section: asks only whether there is a record to be seen. */
export const AVAILABILITY = -1;

/** The patient's record at their practice, fetched a section at a time and kept no longer than it is shown. */
export function useCareRecord(owner: CareRecordOwner): CareRecord {
  const [load, setLoad] = useState<Load>();
  const [answer, setAnswer] = useState<CareRecordAnswer>();
  const [activeKey, setActiveKey] = useState<number>();
  const [asked, setAsked] = useState<DateRange>({ start: null, end: null });
  const claimPanel = useAnswerPlace();

  async function searchRecordData(key?: number, start: DateRange["start"] = null, end: DateRange["end"] = null) {
    setActiveKey(key);
    if (key === undefined) return;
    setLoad((former) => former && "waiting");
    setAsked({ start, end });
    const isLatest = claimPanel();
    const { code, display } = Record_List[key] ?? {};
    try {
      const fields = {
        patientRecordId: owner.patientRecordId,
        code,
        display,
        practiceId: owner.practiceId,
        hospitalDepartmentId: owner.hospitalDepartmentId,
        start: start?.format(ISO_DATE),
        end: end?.format(ISO_DATE),
        checkHospitalDepartmentId: owner.checkHospitalDepartmentId,
      };
      // The panel says so itself: over the case that it came with, nobody would know what is refused.
      const received = await http.query<CareRecordAnswer>("/api/gpc/carerecord", fields, { tellsRefusal: true });
      if (!isLatest()) return;
      const isRefused = !received.success && !refusalTexts.has(received.code);
      if (isRefused) console.error(`GP Connect record: ${received.code}, ${received.error}`);
      // One section that cannot be had says nothing about the others.
      const isFailure = isRefused && key !== AVAILABILITY;
      if (!isFailure) setAnswer(received);
      setLoad(isFailure ? "failed" : "loaded");
    } catch (error) {
      reportFailure(error);
      if (isLatest()) setLoad("failed");
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once, when the panel comes on screen
  useEffect(() => {
    void searchRecordData(AVAILABILITY);
  }, []);

  return { load, answer, activeKey, asked, searchRecordData };
}
