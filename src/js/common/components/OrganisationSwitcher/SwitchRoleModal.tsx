/*
 * Builds a tab for each kind of organisation that the user has, and one for the system pages, and
 * shows them in a dialog. The open tab is not kept as local state: changing it dispatches a new
 * prompt, and the default type of the prompt that comes back as a prop picks the tab. The choice
 * of commissioning bodies lives here, so it outlasts the listings, which start afresh at each
 * change of tab.
 */
import { Button, Tabs } from "antd";
import type { MapOf } from "immutable";
import { type ReactElement, useState } from "react";
import { UserActions } from "../../actions/UserActions";
import type { OrganisationPrompt, OrganisationType } from "../../actions/UserActions/organisations";
import type { Load } from "../../reducers/loads";
import type { UserState } from "../../reducers/user";
import { isApp } from "../../utils/screen/device";
import { askToSignOut } from "../../utils/session/askToSignOut";
import { systemAreasOf } from "../../utils/session/systemAreas";
import type { Dispatch } from "../../utils/store/buildActions";
import { Dialog } from "../dialogs/Dialog";
import { LossNote } from "../people/LostAccess/LossNote";
import classes from "./OrganisationSwitcher.module.css";
import { LISTED, LISTED_TYPES } from "./organisationLists";
import { SearchableItemListing } from "./SearchableItemListing";
import { SystemListing } from "./SystemListing";

const { CancelPromptForOrganisation, PromptForOrganisation } = UserActions.Actions;

/**
 * The key is also the type that the prompt is dispatched with.
 */
type Tab = { key: OrganisationType; label: string; children: ReactElement };

type SwitchRoleModalProps = {
  prompt: OrganisationPrompt;
  user: MapOf<UserState>;
  /** How far the lists of organisations are. */
  load: Load;
  dispatch: Dispatch;
};

/** The dialog in which the user picks the organisation and role to work in. */
export function SwitchRoleModal({ prompt, user, load, dispatch }: SwitchRoleModalProps): ReactElement {
  // Null means all. Kept in the listing, it would be lost whenever that is mounted anew.
  const [ccgs, setCcgs] = useState<string[] | null>(null);
  // Serves only as the key of the listings: a new number makes React drop the old one with its
  // keywords and its timer.
  const [visit, setVisit] = useState(0);
  const { cancellable, disableNonClinicalSelection: clinicalOnly = false } = prompt;

  const showTab = (key: string): void => {
    // The toolkit hands back a plain string, but it is one of the keys given to the tabs below.
    const type = key as OrganisationType;
    // What was typed in the tab that is left is not searched for any more.
    setVisit(visit + 1);
    // With ["North"] chosen, moving to the ICBs or the system asks with null, while the choice
    // itself stays for the next visit to providers or requesters.
    const filter = type === "service" || type === "practice" ? ccgs : null;
    // Spreading the old prompt keeps whether it can be cancelled and whether only clinical roles
    // are allowed.
    dispatch(PromptForOrganisation({ ...prompt, defaultType: type, type, ccgs: filter }));
  };

  // The count decides, not the rows, so a tab is there before its list has come. Counts of 0, 3
  // and 12 give two tabs, and a missing count gives none.
  const tabs: Tab[] = LISTED_TYPES.filter((type) => user.get(LISTED[type].count)).map((type) => ({
    key: type,
    label: LISTED[type].title,
    children: (
      <SearchableItemListing
        key={visit}
        type={type}
        user={user}
        load={load}
        clinicalOnly={clinicalOnly}
        ccgs={ccgs}
        onFilterByCcgs={setCcgs}
        dispatch={dispatch}
      />
    ),
  }));
  // The phone application has no pages for the system.
  const systemAreas = isApp() ? [] : systemAreasOf(user.toObject());
  // Added last, so it is the fallback only for users without any other tab.
  if (systemAreas.length > 0) {
    tabs.push({ key: "system", label: "System", children: <SystemListing areas={systemAreas} /> });
  }
  // The prompt may name a kind that has no tab; the first one opens then. Without any tabs this is
  // undefined, and the message about missing organisations appears.
  const shown = tabs.find(({ key }) => key === prompt.defaultType) ?? tabs[0];
  const access = user.get("lostAccess");
  // Lost access that names no place gives no note.
  const loss = access?.place && access;
  // The dialog covers the page's own way out.
  const offersSignOut = !cancellable || !shown;

  // Hidden tabs are unmounted, so only the listing in view can have a search pending.
  return (
    <Dialog
      title="Select role and organisation"
      top
      footer={
        <>
          {cancellable && <FooterButton onClick={() => dispatch(CancelPromptForOrganisation())}>Cancel</FooterButton>}
          {offersSignOut && <FooterButton onClick={() => askToSignOut(dispatch)}>Sign out</FooterButton>}
        </>
      }
    >
      {loss && <LossNote loss={loss} />}
      {shown ? (
        <Tabs size="small" destroyOnHidden items={tabs} activeKey={shown.key} onChange={showTab} />
      ) : (
        "You are not assigned to any organisations. Please contact your system administrator."
      )}
    </Dialog>
  );
}

function FooterButton({ onClick, children }: { onClick: () => void; children: string }): ReactElement {
  return (
    <Button danger type="primary" className={classes.action} onClick={onClick}>
      {children}
    </Button>
  );
}
