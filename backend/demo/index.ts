import { State } from "../state/State";
import { addOrganisations } from "./organisations";
import { addPeople } from "./people";
import { addServices } from "./services";

/** What a fresh start shows. */
export function demoState(): State {
  const state = new State();
  addOrganisations(state);
  addPeople(state);
  addServices(state);
  return state;
}
