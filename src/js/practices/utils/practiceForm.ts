import type { Id } from "../../common/records/people/UserRecord";
import type { AdministeredPractice, GpSystemConfig } from "../../common/records/practices/PracticeRecord";
import type { Persistent } from "../../common/utils/store/persistent";
import { centred, type Message } from "../../common/utils/texts/markup";
import { validAnyEmail } from "../../common/utils/validate";

type PracticeType = "live" | "demo" | "testing";
type SystemType = GpSystemConfig["type"];

/** The practice's fields as its editor holds them. */
export function getEditingDataBySelectedItem(practice: Persistent<AdministeredPractice>) {
  const system = practice.get("systemConfig");
  return {
    id: practice.get("id") ?? "",
    name: practice.get("name") ?? "",
    testing: Boolean(practice.get("testing")),
    demo: Boolean(practice.get("demo")),
    odsCode: practice.get("odsCode") ?? "",
    parentCcg: String(practice.get("parentCcg") ?? ""),
    organisationType: practice.get("organisationType") ?? "",
    address: joined(practice.get("address") ?? "", ",", "\n"),
    reportEmailAddress: practice.get("reportEmailAddress") ?? "",
    directDialNumber: practice.get("directDialNumber") ?? "",
    contactEmail: practice.get("contactEmail") ?? "",
    primaryCareNetwork: practice.get("primaryCareNetwork") ?? "",
    locality: practice.get("locality") ?? "",
    systemConfigType: system?.get("type") ?? null,
    organisationId: system?.get("organisationId"),
    serverAddress: system?.get("serverAddress"),
    username: system?.get("username"),
    apiPassword: system?.get("apiPassword"),
    apiKey: system?.get("apiKey"),
  };
}

export type PracticeFields = ReturnType<typeof getEditingDataBySelectedItem>;

/** What the server is told when the practice is saved. A stored password that nobody touched goes back as it came. */
export function practiceBody(fields: PracticeFields) {
  const { systemConfigType: type, organisationId, serverAddress, username, apiPassword, apiKey, ...details } = fields;
  const connections = {
    EMIS: { organisationId, serverAddress, username, apiPassword },
    SystemOne: { apiKey },
    Disabled: {},
  };
  return {
    ...details,
    address: joined(fields.address, "\n", ", "),
    systemConfig: type && JSON.stringify({ type, ...connections[type] }),
  };
}

export type PracticeBody = { id: Id } & Partial<ReturnType<typeof practiceBody>>;

/** What keeps the practice from being saved, besides the fields that the browser checks. */
export function practiceFault(fields: PracticeFields): Message | undefined {
  const isWrong = (email: string): boolean => email !== "" && !validAnyEmail(email.trim());
  const notValid = (which: string): Message => centred(`The ${which} email address you have entered is not a valid.`);
  if (isWrong(fields.reportEmailAddress)) return notValid("report");
  if (isWrong(fields.contactEmail)) return notValid("contact");
  if (!fields.parentCcg) return "Please select a parent CCG";
  if (!fields.organisationType) return "Please select a Organisation Type";
  return undefined;
}

export function getPracticeType({ demo, testing }: Pick<PracticeFields, "demo" | "testing">): PracticeType {
  if (demo) return "demo";
  return testing ? "testing" : "live";
}

export const ofType = (type: PracticeType) => ({ demo: type === "demo", testing: type === "testing" });

/** What was said of the former system does not hold for another one. */
export const onSystem = (systemConfigType: SystemType | null) => ({
  systemConfigType,
  organisationId: null,
  serverAddress: null,
  username: null,
  apiPassword: null,
  apiKey: null,
});

/** The lines of an address: commas divide them where it is stored, line breaks where it is edited. */
function joined(address: string, divider: string, next: string): string {
  const lines = address.split(divider).map((line) => line.trim());
  return lines.slice(lines.findIndex(Boolean)).join(next);
}
