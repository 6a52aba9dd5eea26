/*
 * Puts the hospital search beside the editor of the selected hospital. The two share the store's
 * state: selecting in the search panel fills `selectedItem`, which brings up the editor, and then
 * calls back to reveal it. Until something is selected, the editor's side stays empty.
 */
import { type ReactElement, useEffect } from "react";
import { PanelPair } from "../../common/components/frame/PanelPair";
import type { StoreProps } from "../../common/immutable-store";
import { useReveal } from "../../common/utils/screen/useReveal";
import type { AdminPageState } from "../../vornalixAdmin/store";
import { HospitalManagementActions } from "../actions/HospitalManagementActions";
import { HospitalConfigurationPanel } from "./HospitalConfigurationPanel";
import { SearchPanel } from "./SearchPanel";

const { SearchHospitalList, UpdateHospitalSearchKeyword } = HospitalManagementActions.Actions;

/** Where hospitals are found and edited. */
export function HospitalsTab({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  const state = store.get("hospitalManagement");
  const hospital = state.get("selectedItem");
  const [editor, revealEditor] = useReveal();
  useEffect(() => {
    // The search field starts empty, too.
    dispatch(UpdateHospitalSearchKeyword(""));
    // Comes after the keyword is cleared, because the search takes its keyword from the state; the
    // other way round, it would still look for the previous one.
    dispatch(SearchHospitalList());
  }, [dispatch]);
  return (
    <PanelPair>
      <SearchPanel store={store} dispatch={dispatch} onSelected={revealEditor} />
      <div ref={editor}>
        {hospital && (
          <HospitalConfigurationPanel selectedItem={hospital} ccgs={state.get("ccgs")} dispatch={dispatch} />
        )}
      </div>
    </PanelPair>
  );
}
