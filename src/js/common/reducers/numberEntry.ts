import type { MapOf } from "immutable";
import { patch } from "../utils/store/persistent";

/** A telephone number on its way into a record, proved by a code that is sent to it. */
export type NumberEntry = {
  /** As typed, with the blanks of the mask. */
  phoneNumber: string;
  /** The server's challenge for the code that it sent; null before there is one. */
  verification: string | null;
  verificationCode: string;
  /** Until when the code is awaited, in milliseconds since the epoch. */
  verificationExpiry: number | null;
};

const CODE_LIFETIME = 120_000;

const NO_CODE = { verification: null, verificationCode: "", verificationExpiry: null };

export const EMPTY_ENTRY: NumberEntry = { phoneNumber: "", ...NO_CODE };

/** An answer may arrive after the entry was given up; it is for nobody then. */
function change(fields: Partial<NumberEntry>) {
  return <Entry extends NumberEntry>(entry: MapOf<Entry> | null): MapOf<Entry> | null =>
    entry && patch(entry, fields as Partial<Entry>);
}

/** A code proves the number that it was sent to, and no other. */
export const enterNumber = (phoneNumber: string) => change({ phoneNumber, ...NO_CODE });

export const enterCode = (verificationCode: string) => change({ verificationCode });

/** The server gives no challenge for a number that it refuses. */
export const awaitCode = (challenge: string | undefined) =>
  change({ verification: challenge ?? null, verificationExpiry: challenge ? Date.now() + CODE_LIFETIME : null });

/** Another code can be asked for; the one that was sent still counts. */
export const endWait = change({ verificationExpiry: null });
