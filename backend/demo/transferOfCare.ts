/*
 * Fills the demonstration's state with transfer-of-care data. Five practices get a mailbox, and
 * three organisations get a group flag. Two practices have their settings written directly, while
 * a third goes through saveToC in a manager's name. Last come back-dated journal entries for
 * reports already sent.
 */
import type { Organisation } from "../state/people/organisations";
import { saveToC } from "../state/practices/transferOfCare";
import type { State } from "../state/State";
import { HOUR } from "./caseParts";
import { ORGANISATIONS } from "./organisations";
import { demoPerson } from "./people";

const { northmoor, saltmarsh, eastvale, abbeyLane, granaryRoad, quayside, seafarers, lighthouse } = ORGANISATIONS;

const mailboxOf = ({ odsCode }: Organisation): string => `${odsCode}HC001`;

const MESSAGES = 14;

/** In Saltmarsh practices get their reports over MESH: one does, one has paused it, and one has not agreed yet. */
export function addTransferOfCare(state: State): void {
  for (const practice of [abbeyLane, granaryRoad, quayside, seafarers, lighthouse]) {
    state.meshQueue.mailboxes.add(mailboxOf(practice));
  }
  for (const ccg of [northmoor, saltmarsh]) state.tocGroups.set(ccg.id, true);
  state.tocGroups.set(eastvale.id, false);
  // Common to both settings written directly below; only "available" and "pause" differ between
  // them.
  const agreed = { attachmentType: "", mailboxConfirm: true };
  const { id } = quayside;
  state.tocSettings.set(id, { id, ...agreed, ...settingsFor(quayside), available: true, pause: false });
  const paused = lighthouse.id;
  state.tocSettings.set(paused, { id: paused, ...agreed, ...settingsFor(lighthouse), available: false, pause: true });
  const manager = demoPerson(state, "system");
  saveToC({ state, practice: seafarers, manager }, settingsFor(seafarers));
  addMessages(state);
}

/**
 * The stored settings and the journal entries both take mailbox and workflow from here, so the two
 * agree.
 */
const settingsFor = (practice: Organisation) => ({
  meshMailboxId: mailboxOf(practice),
  workflowId: "TOC_REPORT",
  notifyEmail: "saltmarsh.records@nhs.net",
});

/** They have arrived long ago: nothing of them waits. */
function addMessages(state: State): void {
  const reported = state.cases
    .list()
    .filter(({ patient, exchange }) => patient.practice.id === quayside.id && exchange.report);
  const { meshMailboxId: mailbox, workflowId } = settingsFor(quayside);
  const mesh = { mailbox, workflowId };
  // Takes the last 14 in the list's order, or all of them if there are fewer.
  for (const consultation of reported.slice(-MESSAGES)) {
    // A report without an entry falls back to the case's last update, and the person is then
    // undefined.
    const { at, person } = consultation.exchange.report?.entry ?? { at: consultation.updated };
    // The sending is dated a sixtieth of HOUR after the report, so it follows what it sends.
    state.journal.datedBack(at + HOUR / 60, () =>
      state.journal.record({ event: "send_report_over_mesh", person, consultation, organisation: quayside, mesh }),
    );
  }
}
