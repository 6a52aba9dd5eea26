import { type FormEvent, type ReactElement, useState } from "react";
import { Tabs } from "../../../../common/components/frame/Tabs";
import { ServiceActions } from "../../../actions/ServiceActions";
import { mayLeaveRow } from "../settings/unaddedItem";
import { isMarked, SETTINGS_TABS, type TabProps } from "../tabs/tabs";
import { EntityConfigurationHeader } from "./EntityConfigurationHeader";
import { OverridingStateLabel } from "./OverridingStateLabel";

const { SaveConfiguration } = ServiceActions.Actions;

/** The settings of the node that is edited. */
export function EntityConfiguration(props: TabProps): ReactElement {
  const { selected, selectedKey, dispatch } = props;
  const [chosen, setChosen] = useState("general");
  const tabs = SETTINGS_TABS.filter(({ isOffered = () => true }) => isOffered(props));
  const shown = tabs.find(({ key }) => key === chosen) ?? tabs[0];

  async function show(tab: string): Promise<void> {
    if (await mayLeaveRow()) setChosen(tab);
  }

  function saveSoon(event: FormEvent): void {
    event.preventDefault();
    // A dialog's own form stands elsewhere on the page, but its submission arrives here as well.
    if (event.target === event.currentTarget) dispatch(SaveConfiguration());
  }

  return (
    <form noValidate onSubmit={saveSoon}>
      <EntityConfigurationHeader
        {...props}
        footer={
          <Tabs
            type="cards"
            shown={shown?.key ?? ""}
            onChange={show}
            items={tabs.map((tab) => ({
              key: tab.key,
              label: <OverridingStateLabel overriden={isMarked(tab, props)}>{tab.title}</OverridingStateLabel>,
              // A pathway and a triage hub may share an id.
              children: <tab.Content key={`${selectedKey.length} ${selected.get("id")}`} {...props} />,
            }))}
          />
        }
      />
      {/* Without one, Enter in a field would save nothing. */}
      <button type="submit" hidden tabIndex={-1}>
        Save
      </button>
    </form>
  );
}
