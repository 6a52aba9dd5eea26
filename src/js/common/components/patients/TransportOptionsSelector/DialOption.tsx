import { type MouseEvent, type ReactElement, useEffect, useRef } from "react";
import { VoIPActions } from "../../../actions/VoIPActions";
import { openBrowser } from "../../../utils/detectBroswer";
import { useFocusReturn } from "../../../utils/screen/useFocusReturn";
import type { Dispatch } from "../../../utils/store/buildActions";
import classes from "./DialOption.module.css";

const { MakeVoIPCall } = VoIPActions.Actions;

/** What stands out in the text; a few other digits are no number to call. */
const TELEPHONE_NUMBER = /(\+?\d[\d ]{7,}\d|\b999\b)/;

/** A telephone's address takes nothing else of what a manager has typed. */
export const numberToDial = (phoneNumber: string): string => phoneNumber.replace(/[^\d+]/g, "");

type DialOptionProps = {
  phoneNumber: string;
  color: string;
  /** Calls can be placed from the browser; otherwise the device dials. */
  voip: boolean;
  dispatch: Dispatch;
  onDialled: () => void;
};

/** Asks for the call that brings the transport. */
export function DialOption({ phoneNumber, color, voip, dispatch, onDialled }: DialOptionProps): ReactElement {
  const box = useRef<HTMLAnchorElement>(null);
  useEffect(() => {
    box.current?.closest("li")?.scrollIntoView({ block: "nearest" });
  }, []);
  useFocusReturn();

  const address = `tel:${numberToDial(phoneNumber)}`;
  function dial(event: MouseEvent): void {
    event.preventDefault();
    if (voip) dispatch(MakeVoIPCall({ prompt: `Calling ${phoneNumber}`, args: { callPhoneNumber: phoneNumber } }));
    else openBrowser(address, "_system");
    onDialled();
  }

  const pieces = phoneNumber.split(TELEPHONE_NUMBER);
  return (
    <a ref={box} className={classes.box} style={{ borderColor: `#${color}` }} href={address} onClick={dial}>
      Please dial{" "}
      {pieces.map((piece, index) =>
        index % 2 ? (
          <span key={piece} className={classes.number}>
            {piece}
          </span>
        ) : (
          piece
        ),
      )}
      {voip && <span className={classes.voip}>VoIP</span>}
    </a>
  );
}
