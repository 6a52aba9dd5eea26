/*
 * Loads and changes the MESH settings of a single practice or of a whole group, checks mailboxes,
 * sends test reports and fetches audit records. Settings reach the store through `Fetched`,
 * whether they were loaded by `showSettings` or came as the answer to a change. A handler that
 * posts a change first notes which organisation is shown and asks again after the answer, so that
 * a late one does not land on another organisation's screen. Loads and changes share
 * `claimSettings` for this. What was typed while a change was under way is put back over the
 * answer by `showChanged`.
 */
import type { MapOf } from "immutable";
import type { AuditFilter, AuditList, AuditPage } from "../records/cases/AuditRecord";
import type { PdsPatient } from "../records/patients/PdsPatient";
import type { Id } from "../records/people/UserRecord";
import type { PracticeToCIntegrationConfig, ToCSettings } from "../records/practices/PracticeToCIntegrationConfig";
import type { ToCIntegrationState } from "../reducers/ToCIntegrationConfig";
import type { RequestFields } from "../utils/server/formEncode";
import { http } from "../utils/server/http";
import { mustBeConfirmed } from "../utils/server/mustSucceed";
import { path } from "../utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/store/buildActions";
import { mapOf, plain } from "../utils/store/persistent";
import { centred } from "../utils/texts/markup";
import { attempt, isToldByThePage, quietly } from "./attempt";
import { loader } from "./loader";
import { notify } from "./notify";
import { placeOnScreen } from "./placeOnScreen";
import { saveOverLatest } from "./saveOverLatest";
import { UIActions } from "./UIActions";

type Context = Pick<HandlerContext, "dispatch" | "currentState">;

/**
 * The answer to a change carries the settings themselves beside the flag, which is why it can be
 * passed straight to `Fetched`.
 */
type SaveAnswer = PracticeToCIntegrationConfig & { success?: boolean };
type MailboxAnswer = { success: boolean; error?: string; message?: string };

type Practice = { ccgId: Id; practiceId: Id };
type Mailbox = Pick<ToCSettings, "meshMailboxId" | "workflowId">;

/** About a case, or about a patient whose other fields are in `params`. */
type TestMessage = Mailbox &
  Pick<ToCSettings, "notifyEmail"> & { practiceId: Id; caseId?: string; nhsNumber?: string; params: RequestFields };

type PatientDetails = {
  firstName: string;
  surname: string;
  /** "YYYYMMDD" */
  birthday: string;
  gender: string;
};

type ToCAuditFilter = AuditFilter & { max: number; userIds?: Id[] };

/**
 * Compared exactly with the `error` of the server's answer. Any other text takes the path of a
 * general failure instead of being shown beside the mailbox field.
 */
const UNKNOWN_MAILBOX = "Mailbox error";

/**
 * The fields which `typedOf` compares on saving and `showChanged` puts back after an answer. A
 * further field that users can type into has to be listed here, or what they type during a request
 * is lost to the answer.
 */
const TYPED = ["meshMailboxId", "workflowId", "notifyEmail"] as const;

/**
 * One place shared by `loadSettings` and `organisationOnScreen`, so that a change still waiting
 * for its answer notices when other settings are being loaded.
 */
const claimSettings = placeOnScreen();
const loadSettings = loader("tocSettings", { place: claimSettings });
const loadAudits = loader("tocAudits");

/** How practices get their reports over MESH, as the system's administrators set it up. */
export const ToCIntegrationActions = buildActions(
  {
    async ChangeCurrentPracticeId(
      context: HandlerContext<Partial<Practice> | undefined>,
      practice: Partial<Practice>,
    ): Promise<void> {
      // The group is handed on as `known` and laid over the answer. Without a `ccgId` in the
      // selection, `Fetched` therefore carries an empty one, whatever the server sent.
      const { ccgId = "", practiceId } = practice;
      // The selection goes with the action only when it names no practice. For `{ ccgId: 5 }` the
      // action carries that object and nothing is loaded; for `{ ccgId: 5, practiceId: 7 }` it
      // carries nothing, and the ids arrive with `Fetched`.
      context.dispatchMe(practiceId ? undefined : practice);
      if (!practiceId) return;
      const address = path`/api/admin/getPracticeToCIntegrationConfig/${practiceId}`;
      await showSettings(context, address, "Fetch practice config data failure!", { ccgId });
    },

    async ChangeCurrentCcgId(context: HandlerContext<Id | undefined>, ccgId?: Id): Promise<void> {
      // Only an empty choice is passed on as it is, and the handler then stops. With an id the
      // action carries nothing, and `showSettings` brings the group's settings without a `known`
      // id to lay over them.
      context.dispatchMe(ccgId ? undefined : ccgId);
      if (!ccgId) return;
      await showSettings(context, path`/api/admin/getCcgToCIntegrationConfig/${ccgId}`, "Fetch config data failure!");
    },

    Fetched: SimpleAction<PracticeToCIntegrationConfig>(),
    UpdateConfig: SimpleAction<{ key: keyof ToCSettings; value: string }>(),

    /** Whether there is such a mailbox. */
    async SendVerificationToMESH(
      context: HandlerContext,
      { ccgId, meshMailboxId, workflowId }: Mailbox & { ccgId: Id },
    ): Promise<{ success: boolean }> {
      const { MailboxValid, ShowMailboxValidError } = ToCIntegrationActions.Actions;
      // Taken before the request, because it has to remember the organisation and the mailbox as
      // they are now.
      const isStillShown = mailboxOnScreen(context, meshMailboxId);
      context.dispatchMe();
      const answer = await attempt(
        context,
        async () => {
          const address = path`/api/admin/sendVerifyEmailToMESHMailbox/${ccgId}`;
          const verdict = await http.post<MailboxAnswer>(address, { meshMailboxId, workflowId });
          // That there is none is told beside its field.
          return verdict.error === UNKNOWN_MAILBOX ? { unknown: verdict } : mustBeConfirmed(verdict);
        },
        centred("Verification email sent to MESH failure!"),
      );
      // Nothing comes back when the request failed or was not confirmed. An unknown mailbox is
      // wrapped in `{ unknown }` and so still counts as an answer here.
      if (!answer) return { success: false };
      const verdict = "unknown" in answer ? ShowMailboxValidError(answer.unknown) : MailboxValid();
      // The verdict is dropped when the user has moved to another organisation or typed another
      // mailbox ID meanwhile. The caller still gets the result below.
      if (isStillShown()) await context.dispatch(verdict);
      return { success: !("unknown" in answer) };
    },
    ShowMailboxValidError: SimpleAction<unknown>(),
    CleanMailboxValidError: SimpleAction(),
    MailboxValid: SimpleAction(),

    /** Whether any of the group's practices get their reports so. */
    async SaveCcgConfig(
      context: HandlerContext,
      { ccgId, available }: { ccgId: Id; available: boolean },
    ): Promise<void> {
      context.dispatchMe();
      await change(context, path`/api/admin/saveCcgToCIntegrationConfig/${ccgId}`, { available }, [
        "CCG ToC Config has been saved.",
        "Saving CCG ToC config data failure!",
      ]);
    },

    /** What others have changed meanwhile stays, unless the user decides otherwise. */
    async Save(
      context: HandlerContext,
      { ccgId, practiceId, config, version }: Practice & { config: ToCSettings; version?: number | null },
    ): Promise<void> {
      context.dispatchMe();
      const isStillShown = organisationOnScreen(context);
      // The settings as last stored, not as edited: `saveOverLatest` needs them to tell the user's
      // own edits from what others changed.
      const stored = plain<ToCSettings>(shownSettings(context).get("originalConfig"));
      const answer = await saveOverLatest(context, {
        latest: { config: stored, version },
        // All three sides go through `typedOf`, so that they hold the same keys and a missing
        // value does not pass for an edit.
        editedOf: (settings: { config?: ToCSettings }) => typedOf(settings.config),
        stored: typedOf(stored),
        edited: typedOf(config),
        // Receives the typed fields as a map, hence `toObject`. `available: true` goes with each
        // save, and `since` is passed to `http.post` beside the body.
        send: (typed, since) =>
          http.post<SaveAnswer>(
            path`/api/admin/savePracticeToCIntegrationConfig/${ccgId}/${practiceId}`,
            { ...typed.toObject(), available: true },
            since,
          ),
        failure: centred("Saving config data failure!"),
        labels: { meshMailboxId: "MESH mailbox ID", workflowId: "Workflow ID", notifyEmail: "Email Address" },
      });
      // `config` is what was sent. A field that differs from it by now was typed after the save
      // began and is kept.
      if (answer) await tellChanged(context, answer, "Config has been saved", isStillShown, config);
    },

    async Disable(context: HandlerContext, { ccgId, config }: { ccgId: Id; config: ToCSettings }): Promise<void> {
      context.dispatchMe();
      // Settings without an id have no address to be disabled at. No request is made then, and the
      // screen is reset to settings that hold nothing but the group.
      if (!config.id) {
        await context.dispatch(ToCIntegrationActions.Actions.Fetched({ ccgId }));
        return;
      }
      await change(context, path`/api/admin/disableCcgToCIntegrationConfig/${config.id}`, config, [
        "Config has been disabled",
        "Disable config failure!",
      ]);
    },

    async Pause(context: HandlerContext, { practiceId }: { practiceId: Id }): Promise<void> {
      context.dispatchMe();
      await change(context, path`/api/admin/pausePracticeToCIntegration/${practiceId}`, undefined, [
        "ToC integration has been paused.",
        "Pausing ToC integration is failure!",
      ]);
    },

    async Restart(context: HandlerContext, { practiceId }: { practiceId: Id }): Promise<void> {
      context.dispatchMe();
      await change(context, path`/api/admin/restartPracticeToCIntegration/${practiceId}`, undefined, [
        "ToC integration has been restarted.",
        "Restart ToC integration is failure!",
      ]);
    },

    async SendTestMessage(context: HandlerContext, { params, ...message }: TestMessage): Promise<void> {
      const { meshMailboxId } = message;
      // Noted before the request, since the answer about a mailbox must not appear beside a
      // different one.
      const isStillShown = mailboxOnScreen(context, meshMailboxId);
      context.dispatchMe();
      const sent = await attempt(
        context,
        async () => ({
          answer: await http.post<MailboxAnswer>("/api/admin/sendToCMessage", { ...params, ...message }),
        }),
        centred("Send Transfer of Care message failure!"),
      );
      if (!sent) return;
      const { success, error, message: reason = "" } = sent.answer;
      // The two notices name the mailbox or the reason and appear wherever the user is by now.
      // Only the error beside the field, further down, depends on what is still shown.
      if (success)
        return notify("info", `Testing ToC report has been sent to mailBox: ${meshMailboxId}`, { corner: "topRight" });
      if (error !== UNKNOWN_MAILBOX)
        return notify("error", `ToC report could not be sent to mailBox: ${reason}`, { corner: "topRight" });
      if (isStillShown()) await context.dispatch(ToCIntegrationActions.Actions.ShowMailboxValidError(sent.answer));
    },

    /** The patient whom the national register knows by these details. */
    async verifyPDS(
      context: HandlerContext,
      { firstName, surname, birthday, gender }: PatientDetails,
    ): Promise<PdsPatient | undefined> {
      context.dispatchMe();
      const answer = await quietly(context, () =>
        http.get<{ success: boolean; patient?: PdsPatient }>("/patients/profile", {
          firstName,
          surname,
          birthday,
          gender,
        }),
      );
      // A failed request and an unknown patient both give `undefined`, so callers cannot tell them
      // apart.
      return answer?.success ? answer.patient : undefined;
    },

    async FetchSystemTocAuditRecord(context: HandlerContext, filter: ToCAuditFilter): Promise<void> {
      context.dispatchMe();
      await loadAudits(context, filter, {
        request: fetchSystemTocAuditRecord,
        // The server's page does not tell its own position, so `offset` and `max` are taken from
        // the query. An answer without items counts as an empty list, and one without a count as
        // `null`.
        show: ({ items = [], count = null }, { offset, max }) =>
          context.dispatch(ToCIntegrationActions.Actions.FetchedSystemTocAuditRecord({ items, count, offset, max })),
      });
    },
    FetchedSystemTocAuditRecord: SimpleAction<AuditList>(),
  },
  "ToCIntegration",
);

/**
 * Defined after the actions that use it. That works because the handler reads it only when it
 * runs, after the whole module has been evaluated; the helpers below rely on the same.
 */
const fetchSystemTocAuditRecord = (filter: ToCAuditFilter): Promise<AuditPage> =>
  http.query("/api/admin/system/tocAuditRecord", filter);

/** `known`: what the answer need not tell. */
async function showSettings(context: Context, address: string, failure: string, known?: { ccgId: Id }): Promise<void> {
  // Used both for the load that is still wanted and for an outdated one. Errors that the page
  // itself reports are left out, so that the user is not told twice.
  const tellFailure = async (error: unknown): Promise<void> => {
    if (!isToldByThePage(error)) await context.dispatch(UIActions.Actions.ShowAlert(centred(failure)));
  };
  // What was said of a mailbox was said of the former one.
  context.dispatch(ToCIntegrationActions.Actions.CleanMailboxValidError());
  await loadSettings(
    context,
    { address },
    {
      request: () => http.get<PracticeToCIntegrationConfig>(address),
      async show(answer, _query, error) {
        // `show` is called for failures too, with the error as its third argument. `known` is
        // spread last and therefore wins over the answer's own `ccgId`.
        if (error) await tellFailure(error);
        else await context.dispatch(ToCIntegrationActions.Actions.Fetched({ ...(answer as SaveAnswer), ...known }));
      },
      onOutdated: tellFailure,
    },
  );
}

/** Unless the server says that it has done so, the settings stay on the screen as they were. */
async function change(
  context: Context,
  address: string,
  body: RequestFields | undefined,
  [done, failure]: [done: string, failure: string],
): Promise<void> {
  const isStillShown = organisationOnScreen(context);
  // The settings as they stand before the request, kept as a plain object so that `showChanged`
  // can tell what was typed afterwards.
  const former = plain<ToCSettings>(shownSettings(context).get("config"));
  const answer = await attempt(context, () => http.post<SaveAnswer>(address, body), centred(failure));
  if (answer) await tellChanged(context, answer, done, isStillShown, former);
}

async function tellChanged(
  context: Context,
  answer: SaveAnswer,
  done: string,
  isStillShown: () => boolean,
  former: ToCSettings | undefined,
): Promise<void> {
  // Showing the answer depends on the screen, the notice does not: a user who has gone on to
  // another practice still learns that the change was made.
  if (isStillShown()) showChanged(context, answer, former);
  if (answer.success) await notify("success", done, { corner: "bottomLeft" });
}

/**
 * Missing and `null` values become empty strings. Settings that only hold `workflowId: null` thus
 * equal settings with no fields at all, and no difference is seen between them.
 */
const typedOf = (settings: Partial<ToCSettings> = {}) =>
  mapOf(Object.fromEntries(TYPED.map((key) => [key, settings[key] ?? ""])));

/** What has been typed here since the `former` ones is not among them, and stays. */
function showChanged(context: Context, answer: SaveAnswer, former: ToCSettings | undefined): void {
  const { Fetched, UpdateConfig } = ToCIntegrationActions.Actions;
  const settings = shownSettings(context).get("config");
  // Worked out before `Fetched` is dispatched, which brings in the server's values. If "W1" was
  // sent and the field says "W12" by now, `workflowId` is listed and "W12" is put back below.
  // Without `former` settings, a field counts as typed as soon as it has a value.
  const typed = TYPED.filter((key) => settings?.get(key) !== former?.[key]);
  context.dispatch(Fetched(answer));
  for (const key of typed) context.dispatch(UpdateConfig({ key, value: settings?.get(key) ?? "" }));
}

const shownSettings = ({ currentState }: Context) =>
  currentState<{ ToCIntegrationConfig: MapOf<ToCIntegrationState> }>().get("ToCIntegrationConfig");

/** Tells later whether the same organisation's settings are shown, and no others on their way. */
function organisationOnScreen(context: Context): () => boolean {
  const isLatest = claimSettings.join();
  // Copied out now, because the function returned below compares these ids with the state at the
  // time when it is called.
  const { ccgId, practiceId } = shownSettings(context).toObject();
  return () => {
    const shown = shownSettings(context);
    // The ids alone are not enough: while other settings are loading, the state may still carry
    // the former ids, and `isLatest` covers that time.
    return isLatest() && shown.get("ccgId") === ccgId && shown.get("practiceId") === practiceId;
  };
}

/** The same, and whether they still name this mailbox. */
function mailboxOnScreen(context: Context, mailbox: string): () => boolean {
  const isSameOrganisation = organisationOnScreen(context);
  return () => {
    // When the state names no mailbox, the one asked about stands in for it, and the comparison
    // then depends on the organisation alone.
    const shown = shownSettings(context).get("config")?.get("meshMailboxId") ?? mailbox;
    return isSameOrganisation() && shown === mailbox;
  };
}
