/*
 * Decides from the store which of the account's dialogs lie over the page, and adds the parts that
 * are mounted all the time: general dialogs, the organisation switcher and the busy overlay.
 * Actions change the user's part of the store, and the next render mounts or removes the dialog
 * concerned.
 */
import type { ReactElement } from "react";
import type { StoreProps } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { later } from "../../utils/pages/later";
import { Dialogs } from "../dialogs/Dialogs";
import { OrganisationSwitcher } from "../OrganisationSwitcher";
import { BusyOverlay } from "./BusyOverlay";

/**
 * The modals sit behind dynamic imports, which keeps their code out of what a page loads at the
 * start.
 */
const AddMobilePhoneModal = later(async () => (await import("../people/AddMobilePhoneModal")).AddMobilePhoneModal);
const ChangeMobilePhoneModal = later(
  async () => (await import("../people/ChangeMobilePhoneModal")).ChangeMobilePhoneModal,
);
const CurrentUserProfileModal = later(
  async () => (await import("../people/CurrentUserProfileModal")).CurrentUserProfileModal,
);
const PersonalSettingsModal = later(async () => (await import("../people/PersonalSettings")).PersonalSettingsModal);
const TermsAndConditionsModal = later(
  async () => (await import("../../../doctor/components/frame/TermsAndConditionsModal")).TermsAndConditionsModal,
);

/** What can lie over every page with somebody signed in: their account, questions and alerts, and the wait. */
export function AccountOverlays(props: StoreProps<CommonState>): ReactElement {
  const { store, dispatch } = props;
  // A modal is mounted only while its flag is set, so whatever it keeps in local state starts
  // afresh at the next opening. The terms appear only for an explicit false: as long as
  // acceptedEula is undefined, nobody is asked.
  const user = store.get("user");
  return (
    <>
      {user.get("showProfile") && <CurrentUserProfileModal {...props} />}
      {user.get("showPersonalSettings") && <PersonalSettingsModal {...props} />}
      <Dialogs {...props} />
      <OrganisationSwitcher {...props} />
      {user.get("changingMobileNumber") && <ChangeMobilePhoneModal {...props} />}
      {user.get("addingMobileNumber") && <AddMobilePhoneModal {...props} />}
      <BusyOverlay {...props} />
      {user.get("acceptedEula") === false && <TermsAndConditionsModal dispatch={dispatch} />}
    </>
  );
}
