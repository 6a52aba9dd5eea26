import { useState } from "react";

type Sequence = { mainSrc: string; nextSrc?: string; prevSrc?: string };

export type Step = 1 | -1;

type Move = { step: Step; isAnimated: boolean };

/**
 * Counts the places gone through. Whoever mounts the viewer brings the file that was asked for at once, later or not
 * at all; until it is there nothing moves.
 */
export function useSequence({ mainSrc, nextSrc, prevSrc }: Sequence, onArrival: (move?: Move) => void) {
  const [shown, setShown] = useState({ mainSrc, nextSrc, prevSrc, keyCounter: 0 });
  const [requested, request] = useState<Move>();

  const isAnother = shown.mainSrc !== mainSrc;
  if (isAnother || shown.nextSrc !== nextSrc || shown.prevSrc !== prevSrc) {
    const expected = requested?.step === 1 ? shown.nextSrc : shown.prevSrc;
    const move = isAnother && mainSrc === expected ? requested : undefined;
    setShown({ mainSrc, nextSrc, prevSrc, keyCounter: shown.keyCounter + (move?.step ?? 0) });
    if (isAnother) {
      request(undefined);
      onArrival(move);
    }
  }
  return { keyCounter: shown.keyCounter, request };
}
