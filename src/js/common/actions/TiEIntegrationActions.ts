import type { MapOf } from "immutable";
import type {
  HospitalTieMessageConfig,
  TieMessageType,
  TieSendAnswer,
  TieSettings,
} from "../records/administration/HospitalTieMessageConfig";
import type { AuditRecord } from "../records/cases/AuditRecord";
import type { Id } from "../records/people/UserRecord";
import type { TiEIntegrationState } from "../reducers/TiEIntegrationConfig";
import { openTextWindow, WINDOW_REFUSED } from "../utils/pages/textWindow";
import type { RequestFields } from "../utils/server/formEncode";
import { failureOf, http, isAway, isLost } from "../utils/server/http";
import { Refusal } from "../utils/server/mustSucceed";
import { path } from "../utils/server/path";
import { buildActions, type HandlerContext, SimpleAction } from "../utils/store/buildActions";
import { type Persistent, persist, plain } from "../utils/store/persistent";
import { isSame } from "../utils/store/withEdits";
import { centred } from "../utils/texts/markup";
import { attempt, isToldByThePage } from "./attempt";
import { loader } from "./loader";
import { notify } from "./notify";
import { pastFailure } from "./pastFailure";
import { placeOnScreen } from "./placeOnScreen";
import { saveOverLatest } from "./saveOverLatest";
import { sendAudited } from "./sendAudited";
import { UIActions } from "./UIActions";

type Hospitals = { items: { id: Id; name: string }[] };

type SavedSettings = {
  selectedHospitalId: Id;
  /** `sendEmail`: whoever has to confirm them is asked to. */
  config: TieSettings & { sendEmail: boolean };
  /** What has changed, for when it is done. */
  successMsg: string | null;
};

type CaseMessage = { caseId: Id; msgType: TieMessageType; hospitalId: Id; immediately: boolean };

/** About a case, or about a patient whose other fields are in `params`. */
type TestMessage = {
  caseId?: Id;
  nhsNumber?: string;
  ip: string;
  port: string;
  msgType: TieMessageType;
  params: RequestFields;
};

type PreviewAnswer = { content?: string; error?: string };

const EDITED = [
  ...(["available", "paused", "confirmEmail", "ip", "port"] as const),
  ...(["attachmentType", "requireLoginToSeeAttachment", "notifyEmail"] as const),
];

const HOSPITALS_FAILED = centred("Fetch Hospitals data failure!");
const SETTINGS_FAILED = centred("Fetch config data failure!");

const PERHAPS_QUEUED =
  "No answer came: the message may be in the send queue, or not. Please look into the audit trail before you send it again.";

const LABELS = {
  available: "On",
  paused: "Pause",
  confirmEmail: "Confirmation email",
  ip: "IP Address / FQDN",
  port: "Port No.",
  attachmentType: "Pdf Report Data",
  requireLoginToSeeAttachment: "User must be logged in to see attachments in full screen",
  notifyEmail: "Email Address",
};

const loadHospitals = loader("tieHospitals");
const claimSettings = placeOnScreen();
const loadSettings = loader("tieSettings", { place: claimSettings });

/** How hospitals' integration engines hear of their cases, as the system's administrators set it up. */
export const TiEIntegrationActions = buildActions(
  {
    async FetchHospitals(context: HandlerContext): Promise<void> {
      const { FetchedHospitals } = TiEIntegrationActions.Actions;
      const tellFailure = async (error: unknown): Promise<void> => {
        if (!isToldByThePage(error)) await context.dispatch(UIActions.Actions.ShowAlert(HOSPITALS_FAILED));
      };
      context.dispatchMe();
      await loadHospitals(
        context,
        {},
        {
          request: () => http.get<Hospitals>("/api/admin/allHospitals"),
          async show({ items = [] }, _query, error) {
            if (error) await tellFailure(error);
            else context.dispatch(FetchedHospitals({ items }));
          },
          onOutdated: tellFailure,
        },
      );
    },
    FetchedHospitals: SimpleAction<Hospitals>(),

    /** Without an id no hospital is selected. */
    async ChangeCurrentHospitalId(context: HandlerContext<Id | undefined>, hospitalId?: Id): Promise<void> {
      // The settings of the former one must not stand there as if they were this one's.
      context.dispatchMe(undefined);
      if (!hospitalId) return void claimSettings();
      await loadSettings(
        context,
        // Chosen again, a hospital has nothing on the screen that would only have to be brought up to date.
        { hospitalId, chosen: Date.now() },
        {
          request: () => http.get<HospitalTieMessageConfig>(path`/api/admin/getHospitalTieMessageConfig/${hospitalId}`),
          async show(answer, _query, error) {
            const { Fetched } = TiEIntegrationActions.Actions;
            if (!error) await context.dispatch(Fetched(answer as HospitalTieMessageConfig));
            else if (!isToldByThePage(error)) await context.dispatch(UIActions.Actions.ShowAlert(SETTINGS_FAILED));
          },
        },
      );
    },
    Fetched: SimpleAction<HospitalTieMessageConfig>(),
    Update: SimpleAction<{ key: keyof TieSettings; value: string | boolean }>(),

    /** What others have changed meanwhile stays, unless the user decides otherwise. */
    async Save(context: HandlerContext, { selectedHospitalId, config, successMsg }: SavedSettings): Promise<void> {
      const isStillShown = claimSettings.join();
      const former = sliceIn(context);
      const { sendEmail, ...edited } = config;
      const stored = former.get("originalConfig") ?? undefined;
      context.dispatchMe();
      const answer = await saveOverLatest(context, {
        latest: { config: plain<TieSettings>(stored), version: former.get("version") },
        editedOf: (settings: { config?: TieSettings }) => persist(settings.config ?? edited),
        stored: stored ?? persist(edited),
        edited: persist(edited),
        send(settings, since) {
          const address = path`/api/admin/saveHospitalTieMessageConfig/${selectedHospitalId}`;
          const fields = { ...plain<TieSettings>(settings), sendEmail };
          return pastFailure(
            () => http.post<HospitalTieMessageConfig>(address, fields, since),
            async (error) => (isLost(error) ? findSaved(selectedHospitalId, fields) : undefined),
          );
        },
        failure: SETTINGS_FAILED,
        labels: LABELS,
      });
      if (!answer) return;
      if (isStillShown()) await showStored(context, answer, former.get("config"));
      if (successMsg) await notify("success", successMsg, { corner: "bottomLeft" });
      if (sendEmail) await notify("success", "Confirmation email sent.", { corner: "bottomLeft" });
    },

    /** A case's own message; it waits for its turn unless it is to leave `immediately`. */
    async SendMessage(context: HandlerContext, message: CaseMessage): Promise<void> {
      const { caseId, msgType, hospitalId, immediately } = message;
      context.dispatchMe();
      const address = path`/api/admin/sendTieMessage/${caseId}/${msgType}/${hospitalId}/${String(immediately)}`;
      const send = () => http.get<TieSendAnswer>(address, undefined, { repeatable: false });
      const hospital = sliceIn(context).get("selectedHospitalName");
      const isMeant = ({ event, payload }: AuditRecord): boolean =>
        event === "send_case_by_mllp_success" &&
        payload.caseId === String(caseId) &&
        payload.Message === msgType &&
        payload.Hospital === hospital;
      const sent = { result: "Sent", info: `${msgType} of case ${caseId}` };
      const answer = await attempt(
        context,
        () => sendAudited(send, { trail: "/api/admin/system/audit", isMeant, sent }),
        (error) => {
          if (isToldByThePage(error)) return undefined;
          // The trail tells of it once it has left.
          return !immediately && isAway(error) ? PERHAPS_QUEUED : centred("Send message failure!");
        },
      );
      await tellResult(answer);
    },

    /** To any engine, whichever hospital is selected. */
    async SendTestMessage(context: HandlerContext, message: TestMessage): Promise<void> {
      const { caseId, nhsNumber, ip, port, msgType, params } = message;
      const needsLogin = settingsIn(context)?.get("requireLoginToSeeAttachment");
      const [patient, host, door, about, login] = [nhsNumber, ip, port, caseId, needsLogin].map(orUndefined);
      context.dispatchMe();
      const answer = await attempt(
        context,
        () =>
          http.post<TieSendAnswer>(
            path`/api/admin/sendTestTieMessage/${patient}/${host}/${door}/${msgType}/${about}/${login}`,
            { ...params },
          ),
        centred("Send test message failure!"),
      );
      await tellResult(answer);
    },

    /** How the message about such a patient would read. */
    async ShowMessageByParams(context: HandlerContext, patient?: RequestFields): Promise<void> {
      context.dispatchMe();
      const answer = await attempt(
        context,
        () => http.query<PreviewAnswer>("/api/admin/showMessageByParams", patient && { ...patient, msgType: "T02" }),
        // It may name the patient's number, which nobody is to dial.
        (error) =>
          isToldByThePage(error) ? undefined : { message: centred(`${serverWordsOf(error)}!`), numberMingling: false },
      );
      if (!answer || openTextWindow(answer.content || answer.error || "")) return;
      await context.dispatch(UIActions.Actions.ShowAlert(WINDOW_REFUSED));
    },
  },
  "TiEIntegration",
);

type Settings = Persistent<TieSettings> | null;

/** The settings as they are stored, if nothing of these is left to save. Whoever has to confirm them is asked once. */
async function findSaved(
  hospitalId: Id,
  { sendEmail, ...sent }: TieSettings & { sendEmail: boolean },
): Promise<HospitalTieMessageConfig | undefined> {
  const answer = await http.get<HospitalTieMessageConfig>(path`/api/admin/getHospitalTieMessageConfig/${hospitalId}`);
  const { config } = answer;
  const isStored = config && EDITED.every((key) => isSame(config[key], sent[key]));
  return isStored && (!sendEmail || config.confirmEmailSendTime !== sent.confirmEmailSendTime) ? answer : undefined;
}

/** As they stand on the screen, saved or not. */
const settingsIn = (context: Pick<HandlerContext, "currentState">): Settings => sliceIn(context).get("config");

const sliceIn = ({ currentState }: Pick<HandlerContext, "currentState">): MapOf<TiEIntegrationState> =>
  currentState<{ TiEIntegrationConfig: MapOf<TiEIntegrationState> }>().get("TiEIntegrationConfig");

/** What has been changed here since the `former` ones is not among them, and stays. */
async function showStored(context: HandlerContext, answer: HospitalTieMessageConfig, former: Settings): Promise<void> {
  const { Fetched, Update } = TiEIntegrationActions.Actions;
  const settings = settingsIn(context);
  const edited = EDITED.filter((key) => settings?.get(key) !== former?.get(key));
  await context.dispatch(Fetched(answer));
  for (const key of edited) context.dispatch(Update({ key, value: settings?.get(key) ?? "" }));
}

/** No part of an address may be missing. */
function orUndefined(value: Id | boolean | undefined): string {
  return value === "" ? "undefined" : String(value);
}

async function tellResult(answer: TieSendAnswer | undefined): Promise<void> {
  if (answer) await notify("info", `${answer.result} - ${answer.info}`, { corner: "bottomLeft" });
}

/** The server's own words, where it has any. */
function serverWordsOf(error: unknown): string {
  const answer = error instanceof Refusal ? error.answer : failureOf(error).answer;
  const { message, error: text } = (answer || {}) as { message?: string; error?: string };
  return (message || text || (error as Error).message).replace(/\.$/, "");
}
