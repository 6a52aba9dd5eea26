import type {
  PracticeToCIntegrationConfig,
  ToCSettings,
} from "../../../src/js/common/records/practices/PracticeToCIntegrationConfig";
import { versionOf } from "../../recordVersion";
import type { Organisation } from "../people/organisations";
import type { Person } from "../people/people";
import { Refusal } from "../Refusal";
import type { State } from "../State";
import { type Managing, noteChange } from "./settings";

export const MAILBOX_ERROR = "Mailbox error";

const EDITED = ["available", "pause", "meshMailboxId", "workflowId", "notifyEmail"] as const;

const parentOf = ({ ccgIds: [parent = 0] = [] }: Organisation): number => parent;

export function describeToC({ state, practice }: Managing): PracticeToCIntegrationConfig {
  const config = state.tocSettings.get(practice.id);
  return { ccgId: parentOf(practice), practiceId: practice.id, config, version: versionOf(config ?? {}, EDITED) };
}

/** For all its practices, whatever each has set up. */
export function switchGroup(state: State, person: Person, ccg: Organisation, isOn: boolean): void {
  state.tocGroups.set(ccg.id, isOn);
  forgetWaiting(state);
  const change = `Transfer of Care: ${isOn ? "on" : "off"}`;
  state.journal.record({ event: "change_settings", person, organisation: ccg, change });
}

/** Whoever sets one of its practices up is told so. What the group has decided itself stands. */
function switchOnUndecidedGroup({ state, manager, practice }: Managing): void {
  const [group] = state.organisations.ccgsOf(practice.ccgIds);
  if (group && !state.tocGroups.has(group.id)) switchGroup(state, manager, group, true);
}

/** Its reports would stop without a word: the practice's own settings stay on. */
export function tellOfNewGroup(state: State, former: Organisation, practice: Organisation): void {
  const settings = wantedMailbox(state, former);
  const [group] = state.organisations.ccgsOf(practice.ccgIds);
  if (!settings || !group || wantedMailbox(state, practice)) return;
  const { meshMailboxId, notifyEmail: to } = settings;
  const text = `${practice.name} belongs to ${group.name} now, for which Transfer of Care is not switched on. Until it is, no reports go to the MESH mailbox ${meshMailboxId}.`;
  state.outbox.send({ by: "email", to, subject: `${practice.name}: reports over MESH have stopped`, text });
}

const isEnabled = ({ available, mailboxConfirm }: ToCSettings): boolean => available && mailboxConfirm === true;

type ToCForm = Record<"meshMailboxId" | "workflowId" | "notifyEmail", string>;

/** Nothing goes to a mailbox before its owner has agreed, and that agreement is for this practice and mailbox alone. */
export function saveToC(managing: Managing, form: ToCForm): boolean {
  const { state, practice } = managing;
  if (Object.values(form).includes("")) throw new Refusal(400, "One of the settings is missing.");
  const { meshMailboxId } = form;
  if (!state.meshQueue.mailboxes.has(meshMailboxId)) return false;
  const former = state.tocSettings.get(practice.id);
  const mailboxConfirm = former?.mailboxConfirm === true && former.meshMailboxId === meshMailboxId;
  const settings = { id: practice.id, attachmentType: "", ...form, available: true, pause: false, mailboxConfirm };
  state.tocSettings.set(practice.id, settings);
  if (!mailboxConfirm) askOwner(state, practice, meshMailboxId);
  noteChange(managing, `Transfer of Care: reports go to the MESH mailbox ${meshMailboxId}`);
  switchOnUndecidedGroup(managing);
  return true;
}

function askOwner(state: State, { id, name }: Organisation, mailbox: string): void {
  const { confirmations, tocSettings, tocWaiting } = state;
  confirmations.ask({
    to: mailbox,
    subject: `Reports for ${name}`,
    text: `Vornalix is to send the reports on the patients of ${name} to the MESH mailbox ${mailbox}. Is this right?`,
    confirm() {
      const settings = tocSettings.get(id);
      if (settings?.meshMailboxId !== mailbox) return false;
      tocSettings.set(id, { ...settings, mailboxConfirm: true });
      const waiting = tocWaiting.get(id);
      tocWaiting.delete(id);
      for (const send of waiting?.values() ?? []) send();
      return true;
    },
  });
}

/** Each step with what it begins from. */
const STEPS = {
  pause: { from: isEnabled, to: { available: false, pause: true }, change: "paused" },
  restart: {
    from: ({ available, mailboxConfirm, pause }: ToCSettings) =>
      !available && mailboxConfirm === true && pause === true,
    to: { available: true, pause: false },
    change: "restarted",
  },
  disable: { from: () => true, to: { available: false, pause: false }, change: "disabled" },
};

export function changeToC(managing: Managing, step: keyof typeof STEPS): boolean {
  const { state, practice } = managing;
  const { from, to, change } = STEPS[step];
  const settings = state.tocSettings.get(practice.id);
  if (!settings || !from(settings)) return false;
  state.tocSettings.set(practice.id, { ...settings, ...to });
  if (step === "restart") switchOnUndecidedGroup(managing);
  forgetWaiting(state);
  noteChange(managing, `Transfer of Care: ${change}`);
  return true;
}

/** A service has patients of its own, and perhaps the number of a practice that must not hear of them. */
export function settingsOf({ tocSettings }: State, { kind, id }: Organisation): ToCSettings | undefined {
  return kind === "practice" ? tocSettings.get(id) : undefined;
}

/** Where the practice's reports may go now; nothing while it or one of its groups has that switched off. */
export function openMailbox(state: State, practice: Organisation): ToCSettings | undefined {
  const settings = wantedMailbox(state, practice);
  return settings?.mailboxConfirm ? settings : undefined;
}

/** Only the mailbox's owner has still to agree. */
export function awaitsOwner(state: State, practice: Organisation): boolean {
  return wantedMailbox(state, practice)?.mailboxConfirm === false;
}

function wantedMailbox(state: State, practice: Organisation): ToCSettings | undefined {
  const settings = settingsOf(state, practice);
  const isOn = (ccgId: number): boolean | undefined => state.tocGroups.get(ccgId);
  const isGroupOn = isOn(parentOf(practice)) && !practice.ccgIds?.some((ccgId) => isOn(ccgId) === false);
  return settings?.available && isGroupOn ? settings : undefined;
}

/** Of practices whose reports have been switched off. */
function forgetWaiting(state: State): void {
  for (const id of state.tocWaiting.keys()) {
    const practice = state.organisations.find({ kind: "practice", id });
    if (!practice || !wantedMailbox(state, practice)) state.tocWaiting.delete(id);
  }
}
