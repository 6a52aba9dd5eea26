/*
 * Keeps the cases in memory, in the order in which they began, and finds them by number or folder.
 * A removed case moves from the current list to the deleted ones, so the lookups no longer find
 * it.
 */
import type { CaseType } from "../../../src/js/common/records/cases/CaseRecord";
import type { Folder, Folders } from "../files/folders";
import type { Journal } from "../journal";
import type { Patient } from "../patients/patients";
import type { Person } from "../people/people";
import { Case, type CaseBeginning } from "./Case";

export class Cases {
  #cases: Case[] = [];
  /** Their numbers are still known. */
  readonly deleted: Case[] = [];
  /**
   * Raised before use, so the first case gets 1001.
   */
  #lastId = 1000;

  constructor(
    private readonly folders: Folders,
    private readonly journal: Journal,
  ) {}

  /**
   * A new folder is created only if the caller passes none.
   */
  begin(
    type: CaseType,
    requester: Person,
    patient: Patient,
    { folder = this.folders.create(patient), ...beginning }: CaseBeginning & { folder?: Folder } = {},
  ): Case {
    this.#lastId += 1;
    const begun = new Case(this.#lastId, type, requester, folder, this.journal, beginning);
    this.#cases.push(begun);
    return begun;
  }

  list(): readonly Case[] {
    return this.#cases;
  }

  withId(id: number): Case | undefined {
    return this.#cases.find((each) => each.id === id);
  }

  withFolder(folder: Folder): Case | undefined {
    return this.#cases.find((each) => each.folder === folder);
  }

  withReply(folder: Folder): Case | undefined {
    return this.#cases.find(({ exchange }) => exchange.replyFolder === folder);
  }

  remove(removed: Case): void {
    // Without this check a second removal would enter the case twice among the deleted.
    if (!this.#cases.includes(removed)) return;
    this.#cases = this.#cases.filter((each) => each !== removed);
    this.deleted.push(removed);
  }
}
