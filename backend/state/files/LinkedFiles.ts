import type { Upload } from "../../fields";
import { randomToken } from "../secrets";

type LinkedFile = { file: Upload; isOver: () => boolean };

/** Files whose readers may have no account: the code in the link is their key. */
export class LinkedFiles {
  readonly #files = new Map<string, LinkedFile>();

  /** Answers the code. What texts and forms link to stays open. */
  add(file: Upload, isOver: LinkedFile["isOver"] = () => false): string {
    this.#removeEnded();
    const code = randomToken();
    this.#files.set(code, { file, isOver });
    return code;
  }

  withCode(code: string): Upload | undefined {
    this.#removeEnded();
    return this.#files.get(code)?.file;
  }

  #removeEnded(): void {
    for (const [code, { isOver }] of this.#files) if (isOver()) this.#files.delete(code);
  }
}
