import type { TieSettings } from "../../../common/records/administration/HospitalTieMessageConfig";
import type { Id } from "../../../common/records/people/UserRecord";
import type { Persistent } from "../../../common/utils/store/persistent";
import type { WorkName } from "../../../common/utils/typing/unsavedWork";

type Settings = Persistent<TieSettings>;

/** Of settings that have been changed and not saved. */
export const settingsOf = (hospitalId: Id): WorkName => `tieSettings ${hospitalId}`;

const EMAIL = /^[A-Za-z0-9._%+-]+@[A-Za-z0-9.-]+\.[A-Za-z]{2,}$/;
const IP_ADDRESS = /^(?:(?:25[0-5]|2[0-4]\d|[01]?\d?\d)(?:\.(?!$)|$)){4}$/;
const DOMAIN_NAME = /^(?=.{1,253}$)(?:[A-Za-z0-9](?:[A-Za-z0-9-]{0,61}[A-Za-z0-9])?\.)+[A-Za-z]{2,63}$/;

/** No engine can be there: for trying out what happens to messages that fail. */
const NOWHERE = /^999/;

/** What keeps the settings from being saved, or from being sent to whoever confirms them. */
export function settingsFault(settings: Settings, isToConfirm: boolean): string | undefined {
  const [email, host, port] = (["confirmEmail", "ip", "port"] as const).map((key) => settings.get(key)?.trim() ?? "");
  if (email && !EMAIL.test(email)) return "Invalid email number format.";
  if (!email && isToConfirm) return "Email required.";
  if (host && ![NOWHERE, IP_ADDRESS, DOMAIN_NAME].some((form) => form.test(host))) {
    return "Invalid IP address or FQDN format.";
  }
  return port && !/^\d+$/.test(port) ? "Invalid port number format." : undefined;
}

/** A confirmation is for one address and port. */
export function canAskToConfirm(settings: Settings, stored: Settings): boolean {
  const isComplete = (["confirmEmail", "ip", "port"] as const).every((key) => settings.get(key));
  const isElsewhere = (["ip", "port"] as const).some((key) => settings.get(key) !== stored.get(key));
  return settings.get("available") && (isElsewhere || (isComplete && settings.get("confirmed") !== true));
}
