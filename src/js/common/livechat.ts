import { liveChat } from "../platform/liveChat";
import { LIVE_CHAT } from "./utils/server/settings";

export function setupLivechat(): void {
  if (LIVE_CHAT.loaderAddress) liveChat().load(LIVE_CHAT.loaderAddress, LIVE_CHAT.licence);
}
