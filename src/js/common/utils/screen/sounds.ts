/*
 * Plays two recordings by a player that is asked for at each play, not at loading.
 */
import ringing from "../../../../sounds/ringing.wav";
import sent from "../../../../sounds/sent.wav";
import { soundPlayer } from "../../../platform/soundPlayer";

export const SOUND_SENT = { play: (): void => soundPlayer().play(sent) };
export const SOUND_RINGING = { play: (): void => soundPlayer().play(ringing) };
