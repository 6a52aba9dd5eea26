import { hostShell } from "../../../platform/hostShell";
import { phoneShell } from "../../../platform/phoneShell";
import { LIVE_CHAT } from "../server/settings";

/** As wide as a phone held upright; the style sheets change their layout at the same width. */
export const PHONE_WIDTH = "(max-width: 767px)";

const runsOn = (system: RegExp): boolean =>
  system.test(phoneShell()?.platform ?? globalThis.navigator?.userAgent ?? "");

/** Tablets call themselves desktop computers; no such computer has a screen for several fingers. */
const isIPad = (): boolean => runsOn(/iPad|Macintosh/) && navigator.maxTouchPoints > 1;

/** Inside the phone application. */
export const isApp = (): boolean => phoneShell() !== null;

/** Inside the desktop host. */
export const isEmbedded = (): boolean => hostShell() !== null;

export const isIOS = (): boolean => runsOn(/iOS|iPhone|iPod/) || isIPad();

export const isAndroid = (): boolean => runsOn(/Android/);

/** The number before the first dot of the phone system's version; NaN in a browser. */
export const systemVersion = (): number => Number.parseInt(phoneShell()?.version ?? "", 10);

export const isDesktop = (): boolean => !isIOS() && !isAndroid();

/** A screen with no more room than a phone's, whatever the device. */
export const isPhone = (): boolean => window.matchMedia(PHONE_WIDTH).matches;

/** A phone, also when held sideways. No narrow window: an office computer's is one, too, once its page is enlarged. */
export const isPhoneDevices = (): boolean => /iPhone|iPod|Android.*Mobile/.test(navigator.userAgent);

/** Whether a field may take the focus by itself: on a phone that would bring up the keyboard. */
export const canTakeFocus = (): boolean => !isApp() && !isPhone();

export const isSafari = (): boolean =>
  /Safari/.test(navigator.userAgent) && !/Chrom|CriOS|FxiOS|Edg|OPR|Android/.test(navigator.userAgent);

/** A chat button lies over the page's lower right corner. */
export const includeLiveChat = (): boolean => LIVE_CHAT.loaderAddress !== "";
