import type { Id } from "../../records/people/UserRecord";
import { takeToThisTab } from "./oneTab";

/**
 * Nobody is seen or heard who hasn't pressed for it: camera and microphone open by themselves only in the tab where
 * somebody has joined this very call, also after that tab was read anew. Who turns to another case has left the call.
 */
const STORED_AS = "vornalix_call";

type Step = "joined" | "left";

const markOf = (step: Step, id: Id): string => `${step} ${id}`;
const stored = (): string => globalThis.sessionStorage?.getItem(STORED_AS) ?? "";
const isMarked = (step: Step, id: Id): boolean => stored() === markOf(step, id);
const mark = (step: Step, id: Id): void => globalThis.sessionStorage?.setItem(STORED_AS, markOf(step, id));

export const hasJoinedCall = (id: Id): boolean => isMarked("joined", id);
/** Whichever it is. */
export const isInCall = (): boolean => stored().startsWith("joined");
export const hasLeftCall = (id: Id): boolean => isMarked("left", id);

/** For the press itself. False when another tab keeps the call. */
export function joinCall(id: Id): Promise<boolean> {
  mark("joined", id);
  return takeToThisTab(`call ${id}`);
}

/** Another one that they have joined meanwhile goes on. */
export function leaveCall(id: Id): void {
  if (hasJoinedCall(id) || !isInCall()) mark("left", id);
}

/** It is in another tab. */
export function passOnCall(id: Id): void {
  if (hasJoinedCall(id) || hasLeftCall(id)) globalThis.sessionStorage?.removeItem(STORED_AS);
}

/** Somebody is met in another tab: no call is to open here by itself. */
export function passOnCalls(): void {
  if (isInCall()) sessionStorage.removeItem(STORED_AS);
}

/** It is over: should it begin once more, it is as new. */
export function forgetCall(id: Id): void {
  passOnCall(id);
  globalThis.sessionStorage?.removeItem(offIn(`call ${id}`));
}

/** Its person wants to see the call again that they have left. */
export function returnToCall(): void {
  if (stored().startsWith("left")) sessionStorage.removeItem(STORED_AS);
}

/** Microphone and camera. */
type TurnedOff = { muted?: boolean; paused?: boolean };

const offIn = (room: string): string => `vornalix_off ${room}`;

/** It stays off in this tab until its person presses again, whatever they look at meanwhile. */
export const turnedOffIn = (room: string): TurnedOff =>
  JSON.parse(globalThis.sessionStorage?.getItem(offIn(room)) ?? "{}");

/** What is on is left out: a camera that was turned on once doesn't open by itself. */
export function noteTurnedOff(room: string, { muted, paused }: TurnedOff): void {
  const off = { muted: muted || undefined, paused: paused || undefined };
  globalThis.sessionStorage?.setItem(offIn(room), JSON.stringify(off));
}
