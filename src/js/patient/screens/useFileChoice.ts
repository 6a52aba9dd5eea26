import { useState } from "react";
import { chooseFiles } from "../../common/utils/files/chooseFiles";
import type { Dispatch } from "../../common/utils/store/buildActions";
import { PatientActions } from "../actions/PatientActions";

export type FileChoice = {
  choose: () => void;
  /** Their previews are being made: some of the files are not on the list yet. */
  isPreparing: boolean;
};

export function useFileChoice(accept: string, dispatch: Dispatch): FileChoice {
  const [isPreparing, setPreparing] = useState(false);
  const choose = async (): Promise<void> => {
    const files = await chooseFiles(accept);
    setPreparing(true);
    await dispatch(PatientActions.Actions.SelectedImages(files));
    setPreparing(false);
  };
  return { choose, isPreparing };
}
