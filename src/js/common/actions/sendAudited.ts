import type { AuditPage, AuditRecord } from "../records/cases/AuditRecord";
import { http, isLost } from "../utils/server/http";
import { wholeFilter } from "../utils/times/trailFilter";
import { pastFailure } from "./pastFailure";

type Audited<Answer> = {
  /** The address of the trail that tells of it. */
  trail: string;
  isMeant: (record: AuditRecord) => boolean;
  /** Stands for an answer that was lost. */
  sent: Answer;
};

/** For what would reach somebody twice: a new entry in an audit trail tells that it was sent, though no answer says so. */
export async function sendAudited<Answer>(
  send: () => Promise<Answer>,
  { trail, isMeant, sent }: Audited<Answer>,
): Promise<Answer> {
  const latest = async (): Promise<AuditRecord[]> =>
    (await http.query<Partial<AuditPage>>(trail, { ...wholeFilter({ offset: 0 }), max: 100 })).items ?? [];
  const former = (await latest()).map(({ id }) => id);
  const isSent = async () => (await latest()).some((record) => isMeant(record) && !former.includes(record.id));
  return pastFailure(send, async (error) => (isLost(error) && (await isSent()) ? sent : undefined));
}
