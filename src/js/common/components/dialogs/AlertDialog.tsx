/*
 * Shows the error message held in the `ui` part of the store as a notice with a single OK button.
 * Everything it displays is read from the store on each render, and both OK and dismissing the
 * dialog dispatch the same action, so it keeps no state of its own. A patient, if there is one,
 * takes the visible place of the title.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import { UIActions } from "../../actions/UIActions";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { LAYERS } from "../../styles/theme";
import { toMarkup } from "../../utils/texts/markup";
import { linkTelephoneNumbers } from "../../utils/texts/telephoneLinks";
import classes from "../Alert.module.css";
import { PatientInfoInline } from "../patients/PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "../patients/PatientInfoHeader";
import { Dialog, FOCUS_FIRST } from "./Dialog";
import { MessageParagraph } from "./MessageParagraph";

const { HideErrorModal } = UIActions.Actions;

export function AlertDialog({ store, dispatch }: StoreProps<CommonState>): ReactElement {
  const ui = store.get("ui");
  const text = ui.get("showErrorMessage");
  const message = toMarkup(text ?? "");
  // Only an explicit `false` keeps telephone numbers as they are; an unset flag still links them.
  // The untouched message is then the very same value, so the comparison below leaves it
  // uncentred.
  const mingled = ui.get("showErrorNumberMingling") === false ? message : linkTelephoneNumbers(message);
  const patient = ui.get("showErrorPatient");
  const close = (): void => {
    dispatch(HideErrorModal());
  };

  return (
    <Dialog
      title={ui.get("showErrorTitle") || "Vornalix"}
      hideTitle={Boolean(patient)}
      onDismiss={close}
      isNotice
      // The terms lie before everything else, but for what is to be said about them.
      zIndex={store.get("user").get("acceptedEula") === false ? LAYERS.aboveBusy : undefined}
      footer={
        <Button danger type="primary" className={classes.ok} {...FOCUS_FIRST} onClick={close}>
          OK
        </Button>
      }
    >
      {patient && (
        <PatientInfoHeader>
          <PatientInfoInline compact patient={patient} dispatch={dispatch} />
        </PatientInfoHeader>
      )}
      <MessageParagraph message={mingled} centred={mingled !== message} />
    </Dialog>
  );
}
