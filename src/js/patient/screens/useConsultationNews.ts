import { useEffect, useRef, useState } from "react";
import type { StoreProps } from "../../common/immutable-store";
import { PatientActions } from "../actions/PatientActions";
import type { PatientPageState } from "../reducers/PatientState";

const { FetchInteractionFolder, VerifyInteraction } = PatientActions.Actions;

const INTERVAL = 3000;

/** After so long without an answer the patient is told. */
const PATIENCE = 10_000;

/**
 * This page hears nothing from the server by itself, so it asks, and goes on to the next step when the consultation
 * has. Returns whether the server can be reached.
 */
export function useConsultationNews({ store, dispatch }: StoreProps<Pick<PatientPageState, "patient">>): boolean {
  const interaction = store.get("patient").get("interaction");
  const dateOfBirth = store.get("patient").get("dateOfBirth") ?? "";
  const code = interaction?.get("code") ?? "";
  const [isReached, setReached] = useState(true);

  useEffect(() => {
    let heardAt = Date.now();
    let isAsking = false;
    function callback(): void {
      heardAt = Date.now();
      setReached(true);
    }
    async function ask(): Promise<void> {
      if (Date.now() - heardAt > PATIENCE) setReached(false);
      if (isAsking) return;
      isAsking = true;
      await dispatch(FetchInteractionFolder({ code, dateOfBirth, callback }));
      isAsking = false;
    }
    const timer = setInterval(ask, INTERVAL);
    return () => clearInterval(timer);
  }, [code, dateOfBirth, dispatch]);

  // The one that this screen was opened for.
  const followed = useRef(interaction?.get("status"));
  useEffect(() => {
    const status = interaction?.get("status");
    const former = followed.current;
    if (status === former) return;
    followed.current = status;
    dispatch(VerifyInteraction({ dateOfBirth })).then((isVerified) => {
      // Nobody answered: the next news asks again.
      if (isVerified === undefined) followed.current = former;
    });
  }, [interaction, dateOfBirth, dispatch]);

  return isReached;
}
