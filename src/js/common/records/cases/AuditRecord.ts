import type { Id } from "../people/UserRecord";

/** Something that somebody did, as audit trails tell it. */
export type AuditRecord = {
  id: Id;
  level: string;
  dateCreated: number | string;
  user?: { fullname?: string; email?: string } | null;
  /** A code. */
  event: string;
  /** Named values, "caseId" among them. */
  payload: Record<string, string>;
  request?: string | null;
  response?: string | null;
  /** Under this id the report of a deleted case is kept. */
  deleteCaseId?: Id | null;
  /** Under this id a report that went to a practice over MESH can be sent there again. */
  meshMessageId?: Id;
};

/** What a trail is asked for. Days are written "DD/MM/YYYY", as far as they are typed. */
export type AuditFilter = { offset: number; from?: string; to?: string; searchKey?: string };

/** `leftOut`: whose actions are not asked for. */
export type TrailFilter = AuditFilter & { leftOut?: readonly Id[] };

export type AuditPage = { items: AuditRecord[]; count: number };

/** A page with its place among the others. `count` is null until the server has told it. */
export type AuditList = { items: AuditRecord[]; count: number | null; offset: number; max: number };
