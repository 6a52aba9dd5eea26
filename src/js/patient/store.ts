import { createImmutableStore } from "../common/immutable-store";
import type { CommonState } from "../common/reducers/CommonState";
import { user } from "../common/reducers/user";
import * as reducers from "./reducers/PatientReducers";
import type { PatientPageState } from "./reducers/PatientState";

/** Nobody is signed in: the user's slice is there for the common dialogs. */
export type PatientApplicationState = PatientPageState & CommonState;

const address = new URLSearchParams(window.location.search);

/** What the link in the patient's message brings along. */
export const linkCode = address.get("code") ?? "";

// The first state depends on it.
globalThis.vornalixFromNewPage = address.get("older") !== "true";

export const store = createImmutableStore<PatientApplicationState>({ ...reducers, user });
