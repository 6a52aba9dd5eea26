// No page shows this search.

import { Button, Popover } from "antd";
import { type ReactElement, type Ref, useImperativeHandle, useRef, useState } from "react";
import { LAYERS } from "../../../styles/theme";
import { useMediaQuery } from "../../../utils/screen/useMediaQuery";
import type { Dispatch } from "../../../utils/store/buildActions";
import { AddressForm } from "./AddressForm";
import type { AddressSearchResult } from "./addressFields";

export type { AddressSearchResult };

/** By then the search has faded away. */
const CLOSING_TIME = 300;

/** There is no room beside the button. */
const NARROW = "(max-width: 768px)";

type GoogleMapSearchProps = {
  dispatch: Dispatch;
  /** The owner opens the search: there is no button. */
  hide?: boolean;
  onConfirm: (result: AddressSearchResult) => void;
  /** The search was given up. */
  onClose?: () => void;
  ref?: Ref<{ toggleShow: (address?: string) => void }>;
};

/** Opens the search for an address beside it. */
export function GoogleMapSearch({ dispatch, hide, onConfirm, onClose, ref }: GoogleMapSearchProps): ReactElement {
  const isNarrow = useMediaQuery(NARROW);
  const [address, setAddress] = useState<string | null>(null);
  const isOpen = address !== null;
  const button = useRef<HTMLButtonElement>(null);
  const search = useRef<HTMLDivElement>(null);

  const leave = (): void => {
    setAddress(null);
    button.current?.focus();
  };
  const close = (): void => {
    leave();
    setTimeout(() => onClose?.(), CLOSING_TIME);
  };
  const toggleShow = (start = ""): void => {
    if (isOpen) close();
    else setAddress(start);
  };
  const confirm = (result: AddressSearchResult): void => {
    leave();
    onConfirm(result);
  };
  useImperativeHandle(ref, () => ({ toggleShow }));
  /** A slow machine is late with this: whoever types by then stays where they are. */
  const focusSearch = (): void => {
    const isInUse = search.current?.contains(document.activeElement);
    if (!isInUse) search.current?.querySelector("input")?.focus();
  };

  return (
    <Popover
      open={isOpen}
      trigger={[]}
      // Escape closes it.
      onOpenChange={close}
      afterOpenChange={focusSearch}
      placement={isNarrow ? "bottom" : "right"}
      // Its questions are dialogs, and lie above it.
      zIndex={LAYERS.dialog - 1}
      destroyOnHidden
      content={
        isOpen && (
          <div ref={search}>
            <AddressForm address={address} dispatch={dispatch} onConfirm={confirm} onClose={close} />
          </div>
        )
      }
    >
      {hide ? (
        <span />
      ) : (
        <Button ref={button} type="link" aria-expanded={isOpen} onClick={() => toggleShow()}>
          Find Address in Google Map
        </Button>
      )}
    </Popover>
  );
}
