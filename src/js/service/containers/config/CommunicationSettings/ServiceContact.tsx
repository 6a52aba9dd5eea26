/*
 * Renders the contact settings that belong to the service as a whole, such as how long a call
 * waits and how soon an answer can be expected. Values and handlers come from settingsOf, and the
 * question about secretaries appears only while the service's supportsMail is on.
 */
import type { ReactElement } from "react";
import { NumberSetting } from "../settings/NumberSetting";
import { RadioSetting } from "../settings/RadioSetting";
import { settingsOf } from "../settings/settingsOf";
import { TextSetting, textOrNone } from "../settings/TextSetting";
import type { TabProps } from "../tabs/tabs";

const SECONDS = [20, 30, 40, 50, 60, 70, 80, 90, 100, 110, 120];
const HOURS = [24, 48, 72, 96, 120, 144];
/**
 * Given to the field when no response time is stored. It is one of HOURS, so it matches an entry
 * on offer.
 */
const USUAL_HOURS = 72;

const ALLOWANCES = [
  { value: false, label: "Don't allow" },
  { value: true, label: "Allow" },
] as const;

/** What only the service as a whole can set. */
export function ServiceContact(props: TabProps): ReactElement {
  const setting = settingsOf(props);
  // Both are read ahead because their value is replaced below: the value prop follows the spread
  // and so wins. A missing allowance thus becomes false, the value of "Don't allow".
  const responseTime = setting("dEvedudeResponseTime");
  const allowance = setting("allowAssistant");
  return (
    <>
      <NumberSetting label="Call wait timeout" choices={SECONDS} after="seconds" {...setting("callWaitTimeoutSecs")} />
      <NumberSetting
        label="Expected dEvedude response time"
        before="WithIn"
        choices={HOURS}
        after="hours"
        {...responseTime}
        value={responseTime.value ?? USUAL_HOURS}
      />
      <TextSetting
        label="Expected dEvedude response time"
        placeholder="dEvedude response time description"
        maxLength={40}
        {...setting("dEvedudeResponseTimeDescription", textOrNone)}
      />
      {props.selected.get("supportsMail") && (
        <RadioSetting
          label="Allow dEvedude requests to be submitted by secretaries on behalf of a clinician"
          options={ALLOWANCES}
          {...allowance}
          value={allowance.value ?? false}
        />
      )}
    </>
  );
}
