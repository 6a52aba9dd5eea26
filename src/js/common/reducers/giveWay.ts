import type { CallListActions } from "../../doctor/actions/CallListActions";
import type { FavouriteSpecialistActions } from "../../doctor/actions/FavouriteSpecialistActions";
import type { MessageListActions } from "../../doctor/actions/MessageListActions";
import type { PatientListActions } from "../../doctor/actions/PatientListActions";
import type { CPDListActions } from "../actions/CPDListActions";
import type { ImageActions } from "../actions/ImageActions";
import type { UserActions } from "../actions/UserActions";

type ActionName =
  | keyof typeof CallListActions.Keys
  | keyof typeof MessageListActions.Keys
  | keyof typeof CPDListActions.Keys
  | keyof typeof PatientListActions.Keys
  | keyof typeof FavouriteSpecialistActions.Keys
  | keyof typeof ImageActions.Keys
  | keyof typeof UserActions.Keys;

/** With these a list or view takes the main place of the screen. */
const OPENING = [
  "FetchedCalls",
  "FetchedMessages",
  "FetchedCPDs",
  "FetchedPatients",
  "FetchedPatientConsultations",
  "FetchedSpecialists",
  "ShowImages",
  "ShowCorrespondence",
  "ShowVirtualConsultations",
] as const satisfies ActionName[];

type Opening = (typeof OPENING)[number];

/** Stands for the action sets of all views, in a slice that gives way to them. */
export type Views = { Plain?: Record<Opening, unknown> };

/** Hides a view when another one opens. The exceptions are its own opening, and what may leave it as it is. */
export function giveWay<State>(
  hide: (state: State) => State,
  exceptions: Opening[],
): Partial<Record<Opening, (state: State) => State>> {
  return Object.fromEntries(OPENING.filter((name) => !exceptions.includes(name)).map((name) => [name, hide]));
}
