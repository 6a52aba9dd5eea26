import type { TieMessageType } from "../../src/js/common/records/administration/HospitalTieMessageConfig";
import type { TransportOptionRecord } from "../../src/js/common/records/patients/TransportOption";
import type { LoginApp } from "../../src/js/common/records/people/UserOrganisationAnswer";
import type { Id } from "../../src/js/common/records/people/UserRecord";
import type { Case } from "./cases/Case";
import { isSame, type OrganisationKey } from "./people/organisations";
import type { Person } from "./people/people";
import type { Hospital } from "./services/services";

/** All that is noted, in the words for those who read of it. */
export const EVENTS = {
  create_case: "Case created",
  import_case: "Taken over from the former system",
  save_draft_case: "Draft saved",
  send_case_to_secretary: "Sent to the practice's secretaries",
  claim_draft: "Claimed by a secretary",
  return_draft: "Handed back by the secretary",
  case_sent_by_gp: "Sent to the service",
  case_sent_by_secretary: "Sent to the service",
  create_external_case: "Sent by e-mail",
  external_case_failed_email: "The e-mail was not delivered",
  book_call: "Time booked",
  start_call: "Call requested",
  end_call: "Call ended",
  unanswered_call: "Nobody answered",
  found_all_busy: "Everybody was in a call",
  start_follow_up: "The specialist calls again",
  move_follow_up: "The specialist calls again",
  end_follow_up: "The specialist no longer calls",
  restart_call: "Call to be placed again",
  specialist_claim_case: "Claimed by a specialist",
  resume_call: "The call goes on",
  call_back: "The specialist calls back",
  meet_in_room: "Both are in the video call",
  assign_case: "Assigned to a specialist",
  release_case: "Returned to the shared inbox",
  queue_report: "Report on its way",
  undo_report: "Report taken back",
  summarise_case: "Report received",
  redirect_case: "Redirected",
  ers_submitted: "Referred through e-RS",
  ers_submission_failed: "Refused by e-RS",
  ers_solved_failed_case: "Referred by hand",
  ers_abandon_submission: "No longer to be referred through e-RS",
  begin_addendum: "Addendum begun",
  cancel_addendum: "Addendum cancelled",
  reply_case: "Further question asked",
  withdraw_reply: "Further question withdrawn",
  retract_case: "Retracted",
  download_report: "Report downloaded",
  email_report: "Report sent by e-mail",
  app_update_patient_record: "Report released into the patient's record",
  delete_case: "Deleted",
  received_completed_questionnaire: "Questionnaire answered",
  questionnaire_expired: "The link has expired",
  questionnaire_resent: "The link was sent again",
  sign_in_success: "Signed in",
  sign_in_failure: "Wrong password",
  sign_in_unknown: "Unknown user name",
  sign_in_locked: "Turned away while the account is locked",
  sign_in_disabled: "Turned away for the account is disabled",
  sign_in_challenged: "Access code sent",
  sign_in_challenge_success: "Access code entered",
  sign_in_challenge_failure: "Wrong access code",
  sign_out: "Signed out",
  switch_user: "Acts as somebody else",
  open_page: "Page opened",
  arrange_transport: "Transport arranged",
  reset_password_request: "New password asked for",
  reset_password_success: "New password chosen",
  reset_password_failure: "New password refused",
  account_locked: "Account locked",
  account_unlocked: "Account unlocked",
  change_settings: "Settings changed",
  change_report: "Scheduled report changed",
  send_report_over_mesh: "Report sent over MESH",
  resend_report_over_mesh: "Report sent over MESH again",
  test_mesh_mailbox: "Test report sent over MESH",
  change_patient_status: "The patient's status has changed",
  tie_integration_config_update: "Connection to the hospital changed",
  start_send_case_by_mllp: "Message to the hospital on its way",
  send_case_by_mllp_success: "Message received by the hospital",
  send_case_by_mllp_failure: "Message not received by the hospital",
} as const;

/** What brings a case to a service. */
export const ARRIVALS: Entry["event"][] = ["case_sent_by_gp", "case_sent_by_secretary", "start_call", "redirect_case"];

/** How a case came to be deleted. */
export type Deletion = {
  /** Who has asked for it. */
  requester: Person;
  reason: string;
  /** Mailboxes that were told, beside those of the people who dealt with the case. */
  recipients: string[];
  participants: string[];
};

export type Entry = {
  id: number;
  at: number;
  event: keyof typeof EVENTS;
  /** Absent when it was nobody with an account. */
  person?: Person;
  consultation?: Case;
  /** The specialist who has held the case from then on. */
  holder?: Person;
  /** Where the case has been from then on. */
  serviceId?: Id;
  organisation?: OrganisationKey;
  /** The page that was opened for the organisation. */
  app?: LoginApp;
  /** Those of the service that could have answered; none is everybody. */
  roles?: Id[];
  /** Whose place an administrator has taken. */
  actsAs?: Person;
  /** What is different in an organisation's settings, or in a scheduled report. */
  change?: string;
  /** Of the service's pathways and triage hubs the one whose settings they are; none is the service itself. */
  nodeId?: Id;
  deletion?: Deletion;
  /** Where a message went. */
  mesh?: { mailbox: string; workflowId: string };
  /** Whose integration engine was set up, or got this message about a case. */
  engine?: { hospital: Hospital; message?: { type: TieMessageType; about: Case } };
  transport?: { nhsNumber: string; option: TransportOptionRecord };
};

/** Who did what, and when. Whatever tells of the past reads it here. */
export class Journal {
  readonly #entries: Entry[] = [];
  /** By their ids: lists ask what happened to each of their cases. */
  readonly #ofCases = new Map<number, Entry[]>();
  #past?: number;

  /** Or the time to which everything is dated back. */
  get now(): number {
    return this.#past ?? Date.now();
  }

  record(happened: Omit<Entry, "id" | "at">): Entry {
    const entry = { ...happened, id: this.#entries.length + 1, at: this.now };
    this.#entries.push(entry);
    const { consultation } = entry;
    if (consultation) this.#ofCases.set(consultation.id, [...this.of(consultation), entry]);
    return entry;
  }

  /** Nothing is known of the time before. */
  get beginning(): number {
    return this.#entries.reduce((earliest, { at }) => Math.min(earliest, at), Date.now());
  }

  list(): readonly Entry[] {
    return this.#entries;
  }

  /** What happened to a case, in its order. */
  of({ id }: Case): readonly Entry[] {
    return this.#ofCases.get(id) ?? [];
  }

  by({ id }: Person): Entry[] {
    return this.#entries.filter(({ person }) => person?.id === id);
  }

  at(organisation: OrganisationKey, event: Entry["event"]): Entry[] {
    return this.#entries.filter(
      (each) => each.event === event && each.organisation && isSame(each.organisation, organisation),
    );
  }

  /** When it happened to a case for the first time. */
  timeOf(event: Entry["event"], consultation: Case): number | undefined {
    return this.of(consultation).find((entry) => entry.event === event)?.at;
  }

  lastTimeOf(event: Entry["event"], consultation: Case): number | undefined {
    return this.of(consultation).findLast((entry) => entry.event === event)?.at;
  }

  /** As if all that has happened to a case had happened earlier. */
  age(consultation: Case, milliseconds: number): void {
    for (const entry of this.of(consultation)) entry.at -= milliseconds;
  }

  /** Dates back what happens meanwhile: a demonstration begins with a past. */
  datedBack<Result>(to: number, happen: () => Result): Result {
    this.#past = to;
    try {
      return happen();
    } finally {
      this.#past = undefined;
    }
  }
}
