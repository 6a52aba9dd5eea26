import { createHash } from "node:crypto";
import type { FastifyRequest } from "fastify";

const DIGITS = 12;

/** Another one as soon as one of these fields is another. */
export function versionOf<Name extends string>(record: { [Field in Name]?: unknown }, fields: readonly Name[]): number {
  const told = JSON.stringify(fields.map((field) => record[field] ?? null));
  return Number.parseInt(createHash("sha256").update(told).digest("hex").slice(0, DIGITS), 16);
}

/** The change began from a former version: it would undo what others have saved since. */
export function isOutdated({ headers }: FastifyRequest, { version }: { version?: number }): boolean {
  const known = headers["if-match"];
  return known !== undefined && known !== `"${version}"`;
}
