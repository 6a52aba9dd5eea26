import type { ReactElement } from "react";
import { Checkbox } from "../../../../common/components/controls/Checkbox";
import { TYPE_LABELS } from "../../ServiceAnalytics/caseTypes";
import { ConfigurationField } from "../ConfigurationField";
import { CheckboxGroup } from "../settings/CheckboxGroup";
import { settingsOf } from "../settings/settingsOf";
import type { TabProps } from "../tabs/tabs";
import { COMMUNICATION_OPTIONS, overriden } from "../utils";

const LABELS = {
  supportsCall: TYPE_LABELS.call,
  supportsPinCall: TYPE_LABELS.pinCall,
  supportsVideo: TYPE_LABELS.video,
  supportsCallBack: TYPE_LABELS.callback,
  supportsMail: TYPE_LABELS.text,
  supportsBooking: `${TYPE_LABELS.call} Booking`,
  supportsVideoBooking: `${TYPE_LABELS.video} Booking`,
  supportsChat: `${TYPE_LABELS.text} Booking`,
};

const [CALL, ...OTHERS] = COMMUNICATION_OPTIONS;
const SERVICE_OPTIONS = [CALL, "supportsPinCall", ...OTHERS] as const;

/** The ways in which a referrer may reach the node. */
export function ContactMethods(props: TabProps): ReactElement {
  const { isService, selected } = props;
  const setting = settingsOf(props);
  return (
    <CheckboxGroup label="Supported methods">
      {(isService ? SERVICE_OPTIONS : COMMUNICATION_OPTIONS).map((key) => {
        const { value, onChange } = setting(key);
        return (
          <ConfigurationField key={key} inline compact overriden={overriden(selected, key)}>
            <Checkbox checked={Boolean(value)} onChange={({ target }) => onChange(target.checked)}>
              {LABELS[key]}
            </Checkbox>
          </ConfigurationField>
        );
      })}
    </CheckboxGroup>
  );
}
