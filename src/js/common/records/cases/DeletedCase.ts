import type { Id } from "../people/UserRecord";
import type { DeletedPracticeCaseEntry, Labelled } from "./PracticeInbox";

/** A row of the administrators' list. */
export type DeletedCaseEntry = DeletedPracticeCaseEntry & {
  /** Of what is left of it; `caseId` is the case's own number. */
  id: Id;
  /** Its report is kept, and can be downloaded. */
  hasPdf?: boolean;
};

export type DeletedCaseAnswer = {
  count: number;
  items: DeletedCaseEntry[];
  filterServices: Choice[];
  filterOutcomes: Choice[];
  filterPathways: Choice[];
};

type Choice = Pick<Labelled, "label"> & { value: Id };
