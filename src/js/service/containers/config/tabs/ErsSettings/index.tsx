/*
 * Shows a node's e-RS settings: its ASID, a prompt to refresh while either kind of reference data
 * is absent, and a tab for each link that isn't marked as deleted. Creating or editing a link
 * builds a new list from the node's own one and dispatches it whole. Two numberings run side by
 * side: `index` is a link's position in the full list and serves edits, `place` is its position
 * among the tabs and serves opening. useOpenLink keeps the open tab with its link.
 */
import { Alert, Button, Tag } from "antd";
import type { ReactElement } from "react";
import { TextLink } from "../../../../../common/components/controls/TextLink";
import { Tabs } from "../../../../../common/components/frame/Tabs";
import type { ErsServiceLink } from "../../../../../common/records/services/ServiceRecord";
import { type Persistent, patch, persist } from "../../../../../common/utils/store/persistent";
import { ServiceActions } from "../../../../actions/ServiceActions";
import { SettingsGrid } from "../../SettingsGrid";
import { ownList } from "../../settings/ownLists";
import { settingsOf } from "../../settings/settingsOf";
import { TextSetting } from "../../settings/TextSetting";
import type { TabProps } from "../tabs";
import classes from "./ErsSettings.module.css";
import { TabPane } from "./TabPane";
import { useOpenLink } from "./useOpenLink";

const { RefreshErsReferenceData, UpdateConfigurationFieldsAndSave, UpdateConfigurationFieldsAndSaveWithCallback } =
  ServiceActions.Actions;

type Link = Persistent<ErsServiceLink>;

/**
 * Has no id, so useOpenLink can follow a new link just by its place until one with an id stands
 * there.
 */
const NEW_LINK = persist<ErsServiceLink>({ serviceLabel: "Untitled", serviceId: "-" });

/** What the service is to the e-Referral Service, and where its cases can be referred to there. */
export function ErsSettings(props: TabProps): ReactElement {
  const { selected, store, dispatch } = props;
  const links = ownList(selected, "ersServiceLinks");
  // Deleted ones stay in the list until it is saved.
  const shown = links.toArray().flatMap((link, index) => (link.get("ifDelete") ? [] : [{ link, index }]));
  // Places count the shown links alone. With A, B (marked as deleted) and C in the list, C has
  // index 2 but place 1, and the hook gets the ids of A and C.
  const [open, setOpen] = useOpenLink(shown.map(({ link }) => link.get("id")));
  const ers = store.get("service").get("ers");

  function create(): void {
    const changeSet = { ersServiceLinks: links.push(NEW_LINK) };
    // The new link is pushed to the end, so its place equals the number of links shown before:
    // with three at places 0 to 2 it opens at 3. Opening is left to the callback, since until the
    // link is in the list no tab has that place.
    dispatch(UpdateConfigurationFieldsAndSaveWithCallback({ changeSet, callback: () => setOpen(shown.length) }));
  }
  const change = (index: number, fields: Partial<ErsServiceLink>): void => {
    // Needs the index in the full list, as a place would hit the wrong link once a deleted one
    // stands before it. An index with no link passes through unchanged instead of being patched.
    const ersServiceLinks = links.update(index, (link) => link && patch(link, fields));
    dispatch(UpdateConfigurationFieldsAndSave({ ersServiceLinks }));
  };

  // Tab keys are places written as text, so the -1 set after a deletion matches no key and leaves
  // no tab open.
  return (
    <SettingsGrid>
      <TextSetting label="Service ASID (obtained from NHS Digital)" {...settingsOf(props)("ersAsid")} />
      {!(ers.get("referenceData") && ers.get("clinicTypesData")) && (
        <Alert
          type="info"
          showIcon
          title={
            <>
              <TextLink onClick={() => dispatch(RefreshErsReferenceData())}>Click here</TextLink> to refresh e-RS
              reference data in order to make changes.
            </>
          }
        />
      )}
      <h3>e-RS Linkages</h3>
      <Button className={classes.create} icon={<i className="fa fa-plus" aria-hidden="true" />} onClick={create}>
        Create a new eRS service
      </Button>
      {shown.length > 0 && (
        <Tabs
          type="list"
          shown={String(open)}
          onChange={(place) => setOpen(Number(place))}
          items={shown.map(({ link, index }, place) => ({
            key: String(place),
            label: <Tab link={link} />,
            children: (
              <TabPane
                link={link}
                ers={ers}
                selected={selected}
                dispatch={dispatch}
                onChange={(fields) => change(index, fields)}
                onDeleted={() => setOpen(-1)}
              />
            ),
          }))}
        />
      )}
    </SettingsGrid>
  );
}

/**
 * An emptied label or service ID is shown as "-", so the tab keeps something to read and click.
 */
function Tab({ link }: { link: Link }): ReactElement {
  return (
    <span className={classes.tab}>
      <strong>{link.get("serviceLabel") || "-"}</strong>
      <span>{link.get("serviceId") || "-"}</span>
      {link.get("ifDefault") && <Tag>Default</Tag>}
    </span>
  );
}
