/*
 * Offers the call strategies as radio buttons and lets a node drop its own choice again. The radio
 * setting takes its origin flags from settingState and its value and change handler from
 * settingsOf, both for the callStrategy field. While the node overrides that field, a clear link
 * stands beside the label.
 */
import { type ReactElement, useRef } from "react";
import { CustomTooltip } from "../../../../common/components/controls/CustomTooltip";
import { TextLink } from "../../../../common/components/controls/TextLink";
import type { CallStrategy } from "../../../../common/records/services/ServiceRecord";
import { RadioSetting } from "../settings/RadioSetting";
import { settingState } from "../settings/settingState";
import { settingsOf } from "../settings/settingsOf";
import type { TabProps } from "../tabs/tabs";

const CALL_STRATEGIES: readonly { value: CallStrategy; label: string; help: string }[] = [
  {
    value: "Sequential",
    label: "Sequential",
    help: "Call all specialists currently available on the rota one at a time",
  },
  {
    value: "Parallel",
    label: "Parallel",
    help: "Simultaneously call all specialists currently available on the rota",
  },
  { value: "Random", label: "Random", help: "Will randomly call all available specialists one at a time" },
  {
    value: "FirstOnCall",
    label: "First on call + Parallel",
    help: "Call numbered specialists in priority order, the simultaneously call all other specialists",
  },
  {
    value: "FirstOnCallRandom",
    label: "First on call + Random",
    help: "Call numbered specialists in priority order, then randomly call all other specialists one at a time",
  },
  {
    value: "FirstOnCallSequential",
    label: "First on call + Sequential",
    help: "Call numbered specialists in priority order, then other specialists one at a time",
  },
];

/** In which order a call rings the specialists. */
export function CallStrategySetting(props: TabProps): ReactElement {
  // Wraps the radios so that inherit looks for an input within this setting and not elsewhere on
  // the page.
  const place = useRef<HTMLDivElement>(null);
  const state = settingState(props.selected, "callStrategy");
  const strategy = settingsOf(props)("callStrategy");

  // Stores null rather than a copy of the inherited strategy, so the node follows its parent
  // again. A pathway set to Random under a Parallel service shows Parallel after this, and would
  // follow a later change of the service too.
  function inherit(): void {
    strategy.onChange(null);
    // The link goes, and would take the focus along.
    place.current?.querySelector("input")?.focus();
  }

  return (
    <div ref={place}>
      <RadioSetting
        label="Call strategy"
        note={
          state.overriden && (
            <CustomTooltip title="Clear overriden settings">
              <TextLink icon={<i className="fa fa-times" aria-hidden="true" />} onClick={inherit}>
                clear
              </TextLink>
            </CustomTooltip>
          )
        }
        options={CALL_STRATEGIES}
        {...state}
        {...strategy}
      />
    </div>
  );
}
