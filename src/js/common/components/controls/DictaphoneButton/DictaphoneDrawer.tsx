/*
 * Offers the two uses of the dictaphone and a way out, and hands the choice to its parent. It
 * keeps no state and does not close itself: the parent has to take it away in both callbacks.
 */
import type { ReactElement } from "react";
import type { CommonState } from "../../../reducers/CommonState";
import { BottomDrawer, BottomDrawerItem } from "../../frame/BottomDrawer";
import type { DictaphoneMode } from "./DictaphoneModal";

type DictaphoneDrawerProps = {
  user: CommonState["user"];
  onSelectMode: (mode: DictaphoneMode) => void;
  onHide: () => void;
};

/** What a phone is to record for. */
export function DictaphoneDrawer({ user, onSelectMode, onHide }: DictaphoneDrawerProps): ReactElement {
  // Without experimental features the condition yields no text, and the first entry reads just
  // "Dictate note".
  return (
    <BottomDrawer label="Dictate text">
      <BottomDrawerItem icon="mic" onClick={() => onSelectMode("note")}>
        Dictate note{user.get("canUseExperimentalFeatures") && " or send a letter"}
      </BottomDrawerItem>
      <BottomDrawerItem icon="devices" onClick={() => onSelectMode("device")}>
        Use dictaphone with Vornalix web
      </BottomDrawerItem>
      <BottomDrawerItem icon="close" onClick={onHide}>
        Cancel
      </BottomDrawerItem>
    </BottomDrawer>
  );
}
