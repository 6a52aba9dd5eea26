import { Button } from "antd";
import { type MouseEvent, type ReactElement, useEffect } from "react";
import { UIActions } from "../actions/UIActions";
import type { StoreProps } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { LAYERS } from "../styles/theme";
import { openBrowser } from "../utils/detectBroswer";
import { type Message, toMarkup } from "../utils/markup";
import { linkTelephoneNumbers } from "../utils/telephoneLinks";
import classes from "./Alert.module.css";
import { Dialog, FOCUS_FIRST } from "./Dialog";
import { Html } from "./Html";
import { PatientInfoInline } from "./PatientBanner/PatientInfoInline";
import { PatientInfoHeader } from "./PatientInfoHeader";

declare global {
  interface Window {
    /** The platform's own alert, for what must not go through the application's dialog. */
    _alert?: typeof window.alert;
  }
}

const { HideErrorModal, ShowErrorModal } = UIActions.Actions;

/** Web links leave the application; telephone and mail links are the platform's own. */
function openWebLink(event: MouseEvent): void {
  const link = (event.target as Element).closest("a");
  if (!link?.getAttribute("href")?.startsWith("http")) return;
  event.preventDefault();
  event.stopPropagation();
  openBrowser(link.href, "_system");
}

export function MessageParagraph({ message, centred = false }: { message: Message; centred?: boolean }): ReactElement {
  return (
    <Html
      message={message}
      className={`${classes.message} selectable-text ${centred ? "text-center" : "text-left"}`}
      onClick={openWebLink}
    />
  );
}

/** The application's message dialog; while it is mounted, every plain `alert` of the page opens it. */
export function Alert({ store, dispatch }: StoreProps<CommonState>): ReactElement | null {
  useEffect(() => {
    const platformAlert = window.alert;
    window._alert = platformAlert.bind(window);
    window.alert = (message?: unknown) => {
      dispatch(ShowErrorModal(String(message ?? "")));
    };
    return () => {
      window.alert = platformAlert;
    };
  }, [dispatch]);

  const ui = store.get("ui");
  const text = ui.get("showErrorMessage");
  if (!ui.get("showErrorModal") || !text) return null;

  const message = toMarkup(text);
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
