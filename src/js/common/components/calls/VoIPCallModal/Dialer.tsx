/*
 * Shows the dialer as a dialog that follows the call's state and passes characters and hanging up
 * to its caller. It changes nothing about the call itself: banner, duration and buttons all derive
 * from the given state. Characters come from clicks on the keypad or from typing, and both end in
 * the same callback.
 */
import { Button, Modal } from "antd";
import type { MapOf } from "immutable";
import { type KeyboardEvent, type ReactElement, useRef } from "react";
import type { VoIPState } from "../../../reducers/voip";
import { classNames } from "../../../utils/screen/styled";
import { useFocusReturn } from "../../../utils/screen/useFocusReturn";
import { Countup } from "./Countup";
import { useMovable } from "./useMovable";
import classes from "./VoIPCallModal.module.css";

/**
 * The order is that of the buttons on screen, and typing relies on it to find a button by its
 * position.
 */
const KEYS = ["1", "2", "3", "4", "5", "6", "7", "8", "9", "*", "0", "#"];

export type DialerProps = {
  voip: MapOf<VoIPState>;
  onKeypadPressed: (character: string) => void;
  onHangUp: () => void;
};

/** The dialer of a call that is placed from the application. */
export function Dialer({ voip, onKeypadPressed, onHangUp }: DialerProps): ReactElement {
  const keypad = useRef<HTMLFieldSetElement>(null);
  const { place, handle } = useMovable();
  useFocusReturn();
  // Connected takes precedence over calling. With neither, the dialog stays up to say so, and the
  // same button then reads "Close".
  const connected = voip.get("connected");
  const calling = voip.get("calling");

  // Read as the key goes down: on its release it may have lost the Shift that made it a "*".
  const type = ({ key, repeat }: KeyboardEvent): void => {
    // Leaves out keys that are held down, and named ones such as "Enter" or "End", whose names are
    // longer than one character.
    if (repeat || key.length > 1) return;
    // "5" is at index 4, hence the fifth child. The fieldset may therefore hold nothing but these
    // buttons.
    const button = keypad.current?.children[KEYS.indexOf(key)] as HTMLElement | undefined;
    button?.focus();
    onKeypadPressed(key);
  };

  // Escape and clicks on the mask are switched off, so a call is not lost by accident. Keys are
  // heard on the wrapper, wherever the focus is in the dialog. The counter exists only while
  // connected, so it leaves out the time spent dialing.
  return (
    <Modal
      open
      className={classes.dialer}
      classNames={{ container: classes.container, mask: classes.layer }}
      style={place}
      width="var(--width)"
      mask={{ closable: false }}
      closable={false}
      keyboard={false}
      transitionName=""
      maskTransitionName=""
      // Not on the button that ends the call.
      afterOpenChange={() => keypad.current?.focus()}
      wrapProps={{ onKeyDown: type }}
      title={
        <div className={classes.handle} {...handle}>
          VoIP Dialer
        </div>
      }
      footer={
        <Button danger type="primary" size="large" block onClick={onHangUp}>
          {calling ? "Hang Up" : "Close"}
        </Button>
      }
    >
      <div
        role="status"
        className={classNames(classes.banner, connected ? classes.connected : !calling && classes.disconnected)}
      >
        {connected ? voip.get("prompt") || "Connected" : calling ? "Dialing..." : "Disconnected!"}
      </div>
      <div className={classes.duration}>
        {connected && <Countup renderer={({ minutes, seconds }) => `${minutes}:${seconds}`} />}
      </div>
      <fieldset className={classes.keypad} ref={keypad} aria-label="Keypad" tabIndex={-1}>
        {KEYS.map((key) => (
          <Button key={key} size="large" disabled={!connected} onClick={() => onKeypadPressed(key)}>
            {key}
          </Button>
        ))}
      </fieldset>
    </Modal>
  );
}
