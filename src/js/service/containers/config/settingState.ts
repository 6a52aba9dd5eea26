import type { ConfiguredNode, NodeFields } from "../../utils/configurationNode";
import type { SettingState } from "./SettingMark";
import { inherited, overriden } from "./utils";

/** For the mark of a setting: `<ConfigurationField {...settingState(selected, "callStrategy")}>`. */
export const settingState = (node: ConfiguredNode, key: keyof NodeFields): SettingState => ({
  overriden: overriden(node, key),
  inherited: inherited(node, key),
});
