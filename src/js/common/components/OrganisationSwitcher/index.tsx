import type { ReactElement } from "react";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { loadOf } from "../../reducers/loads";
import { later } from "../../utils/pages/later";

const SwitchRoleModal = later(async () => (await import("./SwitchRoleModal")).SwitchRoleModal);

/** Asks for the organisation and role to work in, whenever somebody has to or wants to choose. */
export function OrganisationSwitcher({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  const user = store.get("user");
  const prompt = user.get("promptForOrganisation");
  if (!prompt) return null;
  const load = loadOf(store, "ownOrganisations");
  return <SwitchRoleModal prompt={prompt.toObject()} user={user} load={load} dispatch={dispatch} />;
}
