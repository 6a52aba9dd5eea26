/*
 * Connects the store to the panel of referred patients and keeps the list fresh. It takes the
 * selected service, the filter, the counts and the cases from the store and passes them down, each
 * list with its own loading state, so that one can fail without the other. Changes come back
 * through `dispatch`.
 */
import { type ReactElement, useEffect } from "react";
import { ServiceHeadingRow } from "../../../common/components/frame/ServiceHeadingRow";
import type { StoreProps } from "../../../common/immutable-store";
import { loadOf } from "../../../common/reducers/loads";
import { onReturn } from "../../../common/utils/screen/onReturn";
import { ServiceActions } from "../../actions/ServiceActions";
import type { ServicePageState } from "../../store";
import { ReferredPatientPanel } from "./ReferredPatientPanel";
import classes from "./ServiceOutcomes.module.css";

const { RefreshOutcomes } = ServiceActions.Actions;

/** Where a service follows the patients who were referred to it. */
export function ServiceOutcomes({ store, dispatch }: StoreProps<ServicePageState>): ReactElement | null {
  // What `onReturn` gives back goes to React as the effect's clean-up.
  useEffect(() => onReturn(() => dispatch(RefreshOutcomes())), [dispatch]);
  const service = store.get("service");
  const selected = service.get("selected");
  // Hooks have to run on every render, so this exit must stay below the effect.
  if (!selected) return null;
  return (
    <div className={classes.screen}>
      <ServiceHeadingRow service={selected} user={store.get("user")} dispatch={dispatch} />
      <ReferredPatientPanel
        params={service.get("outcomeParams").toJSON()}
        outcomes={service.get("outcomes")}
        cases={service.get("outcomeCases")}
        load={loadOf(store, "outcomes")}
        casesLoad={loadOf(store, "outcomeCases")}
        dispatch={dispatch}
      />
    </div>
  );
}
