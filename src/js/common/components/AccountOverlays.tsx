/*
 * Renders the overlays for whoever is signed in, with flags in the `user` part of the store
 * deciding which account dialogs are there. The general dialogs, the organisation switcher and the
 * busy overlay are rendered each time and get the whole props, so what they show is left to them.
 */
import type { ReactElement } from "react";
import type { StoreProps } from "../immutable-store";
import type { CommonState } from "../reducers/CommonState";
import { later } from "../utils/later";
import { BusyOverlay } from "./BusyOverlay";
import { Dialogs } from "./Dialogs";
import { OrganisationSwitcher } from "./OrganisationSwitcher";

/**
 * `later` gets a function that picks one named export out of a dynamic import. These constants
 * stand outside the component because a new component type at each render would make React mount
 * the dialog afresh and lose its state.
 */
const AddMobilePhoneModal = later(async () => (await import("./AddMobilePhoneModal")).AddMobilePhoneModal);
const ChangeMobilePhoneModal = later(async () => (await import("./ChangeMobilePhoneModal")).ChangeMobilePhoneModal);
const CurrentUserProfileModal = later(async () => (await import("./CurrentUserProfileModal")).CurrentUserProfileModal);
const PersonalSettingsModal = later(async () => (await import("./PersonalSettings")).PersonalSettingsModal);
const TermsAndConditionsModal = later(
  async () => (await import("../../doctor/components/TermsAndConditionsModal")).TermsAndConditionsModal,
);

/** What can lie over every page with somebody signed in: their account, questions and alerts, and the wait. */
export function AccountOverlays(props: StoreProps<CommonState>): ReactElement {
  const { store, dispatch } = props;
  const user = store.get("user");
  // The terms appear only when `acceptedEula` is exactly `false`; while it is undefined, they stay
  // away.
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
