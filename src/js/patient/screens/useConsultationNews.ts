import { useEffect, useRef, useState } from "react";
import type { StoreProps } from "../../common/immutable-store";
import type { Id } from "../../common/records/people/UserRecord";
import { PatientActions } from "../actions/PatientActions";
import type { PatientPageState } from "../reducers/PatientState";

const { FetchInteractionFolder, VerifyInteraction } = PatientActions.Actions;

const INTERVAL = 3000;

/** After so long without an answer the patient is told, and after so long without a word another tab's talk is over. */
const PATIENCE = 10_000;

const TALKING = "Engaged";
const LAST_TALK = "vornalix_last_talk";
/** Which consultation somebody has waited for in a tab that they look at, and when. */
const LAST_LOOK = "vornalix_last_look";

/** Also in a hidden tab it is in time: browsers don't slow one down that has a microphone open. */
const noteTalk = (): void => localStorage.setItem(LAST_TALK, String(Date.now()));

/** Whoever has tapped their link twice is let in where they look. */
function isLookedAt(id: Id | undefined): boolean {
  const [seen, at] = JSON.parse(localStorage.getItem(LAST_LOOK) ?? "[]");
  return seen === id && Date.now() - at < 2 * INTERVAL;
}

/**
 * While a patient talks in another tab, one that waits out of sight stays as it is. On a shared tablet it is the next
 * patient's, whose clinician would hear the talk; with the same link it would take the talk over.
 */
const isKeptOut = (status: string | undefined, id: Id | undefined): boolean =>
  status !== TALKING &&
  document.hidden &&
  (Date.now() - Number(localStorage.getItem(LAST_TALK)) < PATIENCE || isLookedAt(id));

/**
 * This page hears nothing from the server by itself, so it asks, and goes on to the next step when the consultation
 * has. Returns whether the server can be reached.
 */
export function useConsultationNews({ store, dispatch }: StoreProps<Pick<PatientPageState, "patient">>): boolean {
  const interaction = store.get("patient").get("interaction");
  const dateOfBirth = store.get("patient").get("dateOfBirth") ?? "";
  const code = interaction?.get("code") ?? "";
  const id = interaction?.get("id");
  const [isReached, setReached] = useState(true);
  // The one that this screen was opened for.
  const followed = useRef(interaction?.get("status"));

  useEffect(() => {
    let heardAt = Date.now();
    let isAsking = false;
    function callback(): void {
      heardAt = Date.now();
      setReached(true);
    }
    async function ask(): Promise<void> {
      if (isKeptOut(followed.current, id)) return callback();
      if (followed.current === TALKING) noteTalk();
      if (!isAsking) {
        isAsking = true;
        await dispatch(FetchInteractionFolder({ code, dateOfBirth, callback }));
        isAsking = false;
      }
      // Only now: a tab that was asleep has heard nothing either.
      if (Date.now() - heardAt > PATIENCE) setReached(false);
    }
    const timer = setInterval(ask, INTERVAL);
    return () => clearInterval(timer);
  }, [code, id, dateOfBirth, dispatch]);

  useEffect(() => {
    const status = interaction?.get("status");
    const former = followed.current;
    if (isKeptOut(former, id)) return;
    if (!document.hidden) localStorage.setItem(LAST_LOOK, JSON.stringify([id, Date.now()]));
    if (status === TALKING) noteTalk();
    if (status === former) return;
    followed.current = status;
    dispatch(VerifyInteraction({ dateOfBirth })).then((isVerified) => {
      if (isVerified !== undefined) return;
      // Nobody answered: the next news asks again.
      followed.current = former;
      localStorage.removeItem(LAST_TALK);
    });
  }, [interaction, id, dateOfBirth, dispatch]);

  return isReached;
}
