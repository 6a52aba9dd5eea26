/*
 * Shows a round button and, once it is pressed, the dictation window. Two pieces of state decide
 * what is open: isChoosing for the drawer and mode for the window. In the app a press opens the
 * drawer, whose choice sets the mode; elsewhere the mode is "note" at once. Hiding the window
 * clears the mode, which unmounts it.
 */
import { type MouseEvent, type ReactElement, useState } from "react";
import type { StoreProps } from "../../../immutable-store";
import type { CommonState } from "../../../reducers/CommonState";
import { later } from "../../../utils/pages/later";
import { isApp } from "../../../utils/screen/device";
import { ButtonContainer } from "../../DrawerButton/ButtonContainer";
import { RoundButton } from "../../DrawerButton/RoundButton";
import { RoundTooltip } from "../../DrawerButton/RoundTooltip";
import { MaterialIcon } from "../MaterialIcon";
import { DictaphoneDrawer } from "./DictaphoneDrawer";
import type { DictaphoneMode } from "./DictaphoneModal";

/**
 * The window is imported dynamically, apart from the button. Its mode is imported as a type only,
 * which leaves no import behind at run time; importing a value from there would undo the split.
 */
const DictaphoneModal = later(async () => (await import("./DictaphoneModal")).DictaphoneModal, { ahead: false });

type DictaphoneButtonProps = StoreProps<Pick<CommonState, "user">> & {
  size?: "small";
  staticPosition?: boolean;
  nhsNumber?: string;
};

/** Opens the dictaphone; on a phone after the choice of what it is for. */
export function DictaphoneButton(props: DictaphoneButtonProps): ReactElement {
  const { store, dispatch, size, staticPosition, nhsNumber } = props;
  const [isChoosing, setIsChoosing] = useState(false);
  // Undefined while the window is closed.
  const [mode, setMode] = useState<DictaphoneMode>();
  const user = store.get("user");

  function open(event: MouseEvent): void {
    // The click must not reach handlers of elements around the button, such as a row that can be
    // clicked itself.
    event.stopPropagation();
    if (isApp()) setIsChoosing(true);
    else setMode("note");
  }
  // Both updates take effect in one render, so the window takes the place of the drawer without a
  // moment in which neither or both are shown.
  function choose(chosen: DictaphoneMode): void {
    setIsChoosing(false);
    setMode(chosen);
  }

  return (
    <>
      <ButtonContainer className="dictaphone-btn">
        <RoundTooltip title="Dictate text">
          <RoundButton size={size} staticPosition={staticPosition} aria-label="Dictate text" onClick={open}>
            <MaterialIcon name="mic" />
          </RoundButton>
        </RoundTooltip>
      </ButtonContainer>
      {isChoosing && <DictaphoneDrawer user={user} onSelectMode={choose} onHide={() => setIsChoosing(false)} />}
      {mode && (
        <DictaphoneModal
          dispatch={dispatch}
          user={user}
          mode={mode}
          nhsNumber={nhsNumber}
          onHide={() => setMode(undefined)}
        />
      )}
    </>
  );
}
