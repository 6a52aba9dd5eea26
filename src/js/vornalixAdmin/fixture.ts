import { startWith, stubPage } from "../common/actions/fixture";
import { createImmutableStore } from "../common/immutable-store";
import * as reducers from "./reducers/reducers";
import type { AdminPageState } from "./store";

/** The administrators' page, before a server whose answers are given by "method address". */
export function startAdministrator(answers: Record<string, unknown>) {
  stubPage("/vornalixAdmin");
  const { requests } = startWith(answers);
  const store = createImmutableStore<AdminPageState>(reducers);
  const admin = () => store.getState().get("vornalixAdmin");
  /** What the user is told, as markup and as text. */
  const message = () => String(store.getState().get("ui").get("showErrorMessage") ?? "");
  const alert = () => message().replace(/<[^>]*>/g, "");
  return { ...store, requests, admin, message, alert };
}
