/*
 * Shows the number a specialist will call back on, lets the referrer pick or add another, and
 * takes files along. The numbers are worked out afresh from the user at every render, so changes
 * in the account show at once. Arranging first checks the files the service wants and only then
 * hands the number to onConfirm.
 */
import { Button } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useEffect, useState } from "react";
import { holdFiles } from "../../../common/actions/holdFiles";
import { UserActions } from "../../../common/actions/UserActions";
import { MaterialIcon } from "../../../common/components/controls/MaterialIcon";
import { ScreenHeading } from "../../../common/components/frame/ScreenHeading";
import type { StoreProps } from "../../../common/immutable-store";
import type { NewCall } from "../../../common/records/cases/NewCall";
import type { UserState } from "../../../common/reducers/user";
import { styled } from "../../../common/utils/screen/styled";
import type { Dispatch } from "../../../common/utils/store/buildActions";
import type { Persistent } from "../../../common/utils/store/persistent";
import livecall from "../../newVersion/component/livecall.module.css";
import type { DoctorState } from "../../store";
import type { CaseFolderHandlers } from "../../utils/caseFolderHandlers";
import { attachmentPrompt, imageLabels } from "../../utils/chosenService";
import { hasProgress } from "../../utils/hasProgress";
import { hasWantedFiles } from "../../utils/wantedFiles";
import { AttachFiles } from "../files/AttachFiles";
import { formatPhoneNumber, reformatPhoneNumber, validatePhoneNumber } from "./callbackNumbers";
import { NumberChoice } from "./NumberChoice";
import classes from "./VornalixCallbackStep.module.css";

export { cleanPhoneNumber, formatPhoneNumber } from "./callbackNumbers";

type VornalixCallbackStepProps = CaseFolderHandlers & {
  newCall: Persistent<NewCall>;
  store: StoreProps<DoctorState>["store"];
  user: MapOf<UserState>;
  dispatch: Dispatch;
  onCancel: () => void;
  onConfirm: (phoneNumber: string) => void;
};

const CallBackNumber = styled("div", classes.number);

/** The wizard's sixth step: on which number a specialist is to call back. */
export function VornalixCallbackStep(props: VornalixCallbackStepProps): ReactElement {
  const { newCall, store, user, dispatch, onCancel, onConfirm } = props;
  const mainNumber = user.get("phoneNumber");
  // Brought to the national form first, so "+44 7700 900123" becomes "07700 900123". Blanks and
  // hyphens stay, and the comparisons below work on this text.
  const additionalNumbers = user.get("additionalPhoneNumbers")?.toArray().map(reformatPhoneNumber) ?? [];
  // The main number joins the list only if there is one. Without it and without a choice,
  // phoneNumber falls back to "07", which is not valid and keeps the button disabled.
  const numbers = mainNumber ? [...additionalNumbers, reformatPhoneNumber(mainNumber)] : additionalNumbers;
  // Undefined until the menu is used, and then the text that NumberChoice gives back unchanged.
  const [chosenNumber, chooseNumber] = useState<string>();
  // It may have been changed in the account since.
  const phoneNumber = numbers.find((number) => number === chosenNumber) ?? reformatPhoneNumber(mainNumber);
  const isValid = validatePhoneNumber(phoneNumber);
  const isUploading = hasProgress(store.get("ui").get("progressList"));
  // A missing folder counts as having no files.
  const hasFiles = Boolean(newCall.getIn(["folder", "files"])?.size);
  // Those of another way of contact come along: nobody sends them unseen.
  const [showsFiles, setShowsFiles] = useState(hasFiles);
  // Setting state while rendering makes React render again at once, and the check on showsFiles
  // prevents a loop. It is never set back, so the area stays open after the last file is removed.
  if (hasFiles && !showsFiles) setShowsFiles(true);
  // There is no case yet that would keep them.
  useEffect(() => {
    // The result of holdFiles is the effect's cleanup: the hold ends when the last file goes or
    // the step is left.
    if (hasFiles) return holdFiles();
  }, [hasFiles]);

  function arrange(): void {
    // hasWantedFiles gets dispatch because it also tells the referrer what is missing; in that
    // case onConfirm is not reached.
    if (hasWantedFiles(newCall, dispatch)) onConfirm(phoneNumber);
  }

  // hasChoice looks at the additional numbers, since a main number alone leaves nothing else to
  // pick. While files are uploading, both Back and the arranging button are disabled.
  return (
    <div className={livecall.caseStep}>
      <ScreenHeading level="h2" className={livecall.caseStepHeading}>
        <MaterialIcon name="ring_volume" />
        Call Back
      </ScreenHeading>
      <section className={`${livecall.optionCard} ${classes.callbackStep}`}>
        <p>You will receive a Call Back from a specialist to the number below</p>
        <CallBackNumber>{formatPhoneNumber(phoneNumber)}</CallBackNumber>
        {!isValid && <p>This number cannot be called. Please select or add another one.</p>}
        <NumberChoice
          others={numbers.filter((number) => number !== phoneNumber)}
          hasChoice={additionalNumbers.length > 0}
          onChoose={chooseNumber}
          onAdd={() => dispatch(UserActions.Actions.AddingMobileNumber())}
        />
      </section>
      <AttachFiles
        {...props}
        holder={newCall}
        startsOpen={showsFiles}
        prompt={attachmentPrompt(newCall)}
        imageClassifications={imageLabels(newCall)}
      />
      <div className={classes.buttons}>
        <Button size="large" icon={<MaterialIcon name="chevron_left" />} disabled={isUploading} onClick={onCancel}>
          Back
        </Button>
        <Button type="primary" size="large" disabled={isUploading || !isValid} onClick={arrange}>
          Arrange a Call Back now
        </Button>
      </div>
    </div>
  );
}
