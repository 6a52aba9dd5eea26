import { SimpleAction } from "../../../common/utils/buildActions";

/** With which other systems refer in the practice's name. */
export const apiKeyHandlers = {
  FetchApiKey: SimpleAction(),
};
