import { isAndroid, systemVersion } from "../utils/screen/device";
import type { Dispatch } from "../utils/store/buildActions";
import { UIActions } from "./UIActions";

/** From version 11 on, Android keeps every recording on the device: the user hears of it first. */
export function announceVideo(dispatch: Dispatch, record: () => void): void {
  if (!isAndroid() || !(systemVersion() >= 11)) {
    record();
    return;
  }
  dispatch(
    UIActions.Actions.ShowAlert({
      title: "Upload files",
      message:
        "The video will be saved on your current device by default. You will get a prompt enabling you to delete it after it is recorded.",
      callback: record,
    }),
  );
}
