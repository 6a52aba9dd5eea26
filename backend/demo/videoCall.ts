import type { Case } from "../state/cases/Case";
import type { State } from "../state/State";
import { CaseStory } from "./CaseStory";

/** A GP of the demonstration turns to the dermatologists, who are still to be invited. */
export function beginVideoCall(state: State): Case {
  const about = { type: "VIDEO", to: "dermatology", patient: "9000003245" } as const;
  return new CaseStory(state, Date.now(), "castlehill", about).write("Blisters on both hands since this morning.")
    .consultation;
}
