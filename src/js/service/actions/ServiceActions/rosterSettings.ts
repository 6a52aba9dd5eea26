import { SimpleAction } from "../../../common/utils/buildActions";

/** When the service works, and who is told of gaps in its roster. */
export const rosterSettingHandlers = {
  ConfigureRoster: SimpleAction(),
  UpdateRosterSettingsFields: SimpleAction<object>(),
  CancelConfigureRoster: SimpleAction(),
  SaveRosterSettings: SimpleAction(),
};
