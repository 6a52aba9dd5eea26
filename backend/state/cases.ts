/*
 * Holds cases in memory in the order they were added; each gets its number and a folder of its own
 * on being added, and lookups scan the list.
 */
import type { CaseType } from "../../src/js/common/records/CaseRecord";
import { Case } from "./Case";
import type { Folder, Folders } from "./folders";
import type { Patient } from "./patients";
import type { Person } from "./people";

type CaseDetails = Partial<Omit<Case, "id" | "type" | "requester" | "folder" | "sharedCases">>;

export class Cases {
  readonly #cases: Case[] = [];
  #lastId = 1000;

  constructor(private readonly folders: Folders) {}

  add(type: CaseType, requester: Person, patient: Patient, details: CaseDetails): Case {
    // Counted up first, so the first case gets 1001; a removed case's number is not given out
    // again.
    this.#lastId += 1;
    // The details are copied on after construction, so they override what the constructor has set.
    const added = Object.assign(new Case(this.#lastId, type, requester, this.folders.create(patient)), details);
    this.#cases.push(added);
    return added;
  }

  /**
   * The live array, not a copy: later additions and removals show in it.
   */
  list(): readonly Case[] {
    return this.#cases;
  }

  withId(id: number): Case | undefined {
    return this.#cases.find((each) => each.id === id);
  }

  withFolder(folder: Folder): Case | undefined {
    return this.#cases.find((each) => each.folder === folder);
  }

  remove(removed: Case): void {
    this.#cases.splice(this.#cases.indexOf(removed), 1);
  }
}
