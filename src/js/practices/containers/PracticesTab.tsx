/*
 * Lays the search panel beside the editor of the selected practice. The selection lives in the
 * store: the search panel sets it, this component reads it and shows the editor, and revealEditor
 * is called after a choice.
 */
import { type ReactElement, useEffect } from "react";
import { PanelPair } from "../../common/components/frame/PanelPair";
import type { StoreProps } from "../../common/immutable-store";
import { useReveal } from "../../common/utils/screen/useReveal";
import type { AdminPageState } from "../../vornalixAdmin/store";
import { PracticeManagementActions } from "../actions/PracticeManagementActions";
import { PracticeConfigurationPanel } from "./PracticeConfigurationPanel";
import { SearchPanel } from "./SearchPanel";

const { SearchList, UpdateSearchKeyword } = PracticeManagementActions.Actions;

/** Where practices are found and edited. */
export function PracticesTab({ store, dispatch }: StoreProps<AdminPageState>): ReactElement {
  // Null until a practice is selected. The div around the editor is drawn even then, so the ref
  // has its element before the editor appears.
  const practice = store.get("practiceManagement").get("selectedItem");
  const [editor, revealEditor] = useReveal();
  useEffect(() => {
    // The search field starts empty, too.
    dispatch(UpdateSearchKeyword(""));
    // The action carries no keyword, so the one in the store has to be emptied before.
    dispatch(SearchList());
  }, [dispatch]);
  return (
    <PanelPair>
      <SearchPanel store={store} dispatch={dispatch} onSelected={revealEditor} />
      <div ref={editor}>{practice && <PracticeConfigurationPanel selectedItem={practice} dispatch={dispatch} />}</div>
    </PanelPair>
  );
}
