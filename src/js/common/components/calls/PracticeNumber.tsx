import { type MouseEvent, type ReactElement, useEffect, useState } from "react";
import { reportFailure } from "../../actions/attempt";
import { VoIPActions } from "../../actions/VoIPActions";
import { openBrowser } from "../../utils/detectBroswer";
import type { Dispatch } from "../../utils/store/buildActions";
import { formatPhoneNumber } from "../../utils/texts/phoneNumbers";

const { MakeVoIPCall, Prepare } = VoIPActions.Actions;

/** Whether calls can be placed from the browser: for that, a dialog with numbers prepares them when it opens. */
export function usePreparedPhone(dispatch: Dispatch): boolean {
  const [ready, setReady] = useState(false);
  useEffect(() => {
    dispatch(Prepare({ callback: () => setReady(true) })).catch(reportFailure);
  }, [dispatch]);
  return ready;
}

type PracticeNumberProps = {
  number: string | undefined;
  /** Calls can be placed from the browser; otherwise the device dials. */
  voip: boolean;
  dispatch: Dispatch;
  className?: string;
  onClick?: () => void;
};

/** A practice's number, which a click calls. */
export function PracticeNumber(props: PracticeNumberProps): ReactElement | null {
  const { number, voip, dispatch, className, onClick } = props;
  if (!number) return null;
  const call = (event: MouseEvent): void => {
    event.preventDefault();
    event.stopPropagation();
    if (voip) dispatch(MakeVoIPCall({ prompt: `Calling ${number}`, args: { callPhoneNumber: number } }));
    else openBrowser(`tel:${number}`, "_system");
    onClick?.();
  };
  return (
    <a className={className} href={`tel:${number}`} onClick={call}>
      {formatPhoneNumber(number)}
    </a>
  );
}
