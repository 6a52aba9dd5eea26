/*
 * Connects the roster page to the store: it reads the service's part of the state and hands the
 * panel its parameters, entries and capacity events, with the state of both loads beside them.
 * Changes go back through `dispatch`. Nothing is shown until a service is selected.
 */
import type { ReactElement } from "react";
import { ServiceHeadingRow } from "../../../common/components/frame/ServiceHeadingRow";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import type { ServicePageState } from "../../store";
import { RosterPanel } from "./RosterPanel";

/** Who is on duty for the service, by month and by day. */
export function ServiceRoster({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  const state = store.get("service");
  const service = state.get("selected");
  if (!service) return null;
  return (
    <>
      <ServiceHeadingRow service={service} user={store.get("user")} dispatch={dispatch} affix />
      <RosterPanel
        service={service}
        params={state.get("rosterParams")}
        roster={state.get("roster")}
        load={loadOf(store, "roster")}
        capacityEvents={state.get("capacityEvents")}
        capacityLoad={loadOf(store, "capacityEvents")}
        dispatch={dispatch}
      />
    </>
  );
}
