import type { ConfiguredNode, NodeFields } from "../../../utils/configurationNode";
import { inherited, overriden } from "../utils";
import type { SettingState } from "./SettingMark";

/** For the mark of a setting: `<ConfigurationField {...settingState(selected, "callStrategy")}>`. */
export const settingState = (node: ConfiguredNode, key: keyof NodeFields): SettingState => ({
  overriden: overriden(node, key),
  inherited: inherited(node, key),
});
