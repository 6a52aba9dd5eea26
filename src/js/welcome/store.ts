/*
 * Every importer shares the one store made here from the reducers' exports.
 */
import { createImmutableStore } from "../common/immutable-store";
import type { WelcomeApplicationState } from "./actions/WelcomeActions";
import * as reducers from "./reducers/reducers";

export const store = createImmutableStore<WelcomeApplicationState>(reducers);
