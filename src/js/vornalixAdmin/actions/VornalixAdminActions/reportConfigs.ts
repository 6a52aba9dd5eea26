/*
 * Keeps the admin's scheduled reports in step with the server: listing and filtering them, editing
 * one in a form, removing, sending and testing delivery. The handlers read the filters and the
 * open report from the store's reports state, call the server, and pass answers on through the
 * Fetched… and ChangeReportsPage actions. Saving, removing and sending share one concern: a
 * request whose answer is lost may still have worked. They therefore look at what the server holds
 * before calling it a failure, and the helpers below the handlers do that looking. A new report
 * and a run are also looked up before the request, so that there is something to compare with.
 */
import { attempt, quietly, reasonOf } from "../../../common/actions/attempt";
import { changeLogOf } from "../../../common/actions/changeLog";
import { loader } from "../../../common/actions/loader";
import { notify } from "../../../common/actions/notify";
import { ifLost, pastFailure } from "../../../common/actions/pastFailure";
import { saveOverLatest } from "../../../common/actions/saveOverLatest";
import { UIActions } from "../../../common/actions/UIActions";
import { behind } from "../../../common/actions/whileBusy";
import type { ConfigurationChangeLog } from "../../../common/records/administration/ConfigurationChange";
import type {
  ReportCcg,
  ReportConfigEmailStatus,
  ReportConfigRunRecord,
  ReportDelivery,
  ScheduledReportConfig,
} from "../../../common/records/administration/ScheduledReportConfig";
import type { AlertOptions, ConfirmationOptions } from "../../../common/records/dialogs";
import type { Id } from "../../../common/records/people/UserRecord";
import { openBrowser } from "../../../common/utils/detectBroswer";
import { failureOf, http, isLost, type RequestOptions } from "../../../common/utils/server/http";
import { SECURE_EMAIL_ADDRESS } from "../../../common/utils/server/settings";
import { type DeferredAction, type HandlerContext, SimpleAction } from "../../../common/utils/store/buildActions";
import { persist, plain } from "../../../common/utils/store/persistent";
import type { ReportConfigPage, ReportConfigQuery, ReportsState } from "../../reducers/reports";
import type { AdminPageState } from "../../store";
import { VornalixAdminActions } from ".";

/**
 * The message is compared as a code when a save is refused, while the error is the text shown to
 * the user.
 */
type SaveAnswer = { success: boolean; message?: string; error?: string };

/** What a delivery is tried with; a mailbox's fields have their own names here. */
export type DeliveryTest = Pick<
  ScheduledReportConfig,
  "communicationMethod" | "sftpIp" | "sftpPort" | "sftpUsername" | "sftpPwd" | "sftpPath"
> & { mailboxId?: string; workflowId?: string; subject?: string; odsCode?: string };

/**
 * A method without an entry here is never tried by ConnectionTest. Both kinds of SFTP go to the
 * same address.
 */
const TEST_ADDRESSES: Partial<Record<ReportDelivery, string>> = {
  MESH: "/nhsMesh/testUpload",
  SFTP: "/sftpTest/upload",
  "SFTP/HSCN": "/sftpTest/upload",
};

const SAVED: ConfirmationOptions = {
  title: "Confirmation",
  message:
    "This reporting job is pending user confirmation. Once confirmed, it will be created in the Reports section.",
  okLabel: "Close",
  hideCancel: true,
};

const INSECURE_ADDRESS: ConfirmationOptions = {
  title: "Invalid Email",
  cancelLabel: "Cancel",
  okLabel: "Back",
  linkMessage: {
    msg: `The email address entered is not a secure NHS domain.Please refer to ${SECURE_EMAIL_ADDRESS} for the complete list.Please go back and enter a valid email address. `,
    linkMsg: SECURE_EMAIL_ADDRESS,
    onBtnClick: () => openBrowser(SECURE_EMAIL_ADDRESS),
  },
};

const LABELS = {
  ccgs: "Parent ICB",
  hospitalDepartments: "Services",
  reportDataType: "Report type",
  includePatient: "Includes PID",
  communicationMethod: "Send via",
  dateType: "Frequency",
  cadence: "Every",
  fromDate: "Period from",
  toDate: "Period to",
  dateRange: "Period",
};

/**
 * Made once for the module, so successive fetches of the list go through the same loader.
 */
const loadConfigs = loader("reportConfigs");
const loadCcgs = loader("reportCcgs");

const reportsOf = ({ currentState }: Pick<HandlerContext, "currentState">) =>
  currentState<AdminPageState>().get("vornalixAdmin").get("reports");

/** Reports that the server makes and sends by itself. */
export const reportConfigHandlers = {
  /** Without an offset the first page of what the filters leave. */
  async FetchReportConfigs(context: HandlerContext, page: { offset?: number } = {}): Promise<void> {
    context.dispatchMe();
    // The page is spread last, so an offset given by the caller wins over one among the stored
    // filters.
    const query = { ...plain<ReportConfigQuery>(reportsOf(context).get("params")), ...page };
    await loadConfigs(context, query, {
      request: (search) => http.query<Pick<ReportConfigPage, "items" | "count">>("/api/admin/reportConfigs", search),
      // The offset and max are those that were asked for, not something the server repeats. The
      // defaults stand in for missing fields only.
      show: ({ items = [], count = null }, { offset, max }) =>
        context.dispatch(VornalixAdminActions.Actions.FetchedReportConfigs({ items, count, offset, max })),
    });
  },
  FetchedReportConfigs: SimpleAction<ReportConfigPage>(),

  async UpdateReportConfigParams(
    context: HandlerContext<Partial<ReportConfigQuery>>,
    filter: Partial<ReportConfigQuery>,
  ): Promise<void> {
    // The filter has to be dispatched before the fetch, because FetchReportConfigs takes its
    // filters from the store and gets none from here.
    context.dispatchMe(filter);
    await context.dispatch(VornalixAdminActions.Actions.FetchReportConfigs());
  },

  /** While a name is typed. What was found before stays when the search fails: groups may be chosen from it. */
  async FetchCcgs(context: HandlerContext, { searchKey }: { searchKey: string }): Promise<void> {
    context.dispatchMe();
    await loadCcgs(
      behind(context),
      { searchKey },
      {
        request: (search) => http.query<{ ccgs: ReportCcg[] }>("/api/admin/searchCcgs", search),
        // An answer without groups dispatches null instead of an empty result, so the groups found
        // earlier are not replaced.
        show: ({ ccgs }) => context.dispatch(ccgs ? VornalixAdminActions.Actions.FetchedCcgs({ ccgs }) : null),
      },
    );
  },
  FetchedCcgs: SimpleAction<{ ccgs: ReportCcg[] }>(),

  async FetchReportConfigRecord(
    context: HandlerContext,
    query: { reportConfigId: Id; offset: number; max: number },
  ): Promise<void> {
    context.dispatchMe();
    const answer = await attempt(context, () =>
      http.query<{ records?: ReportConfigRunRecord[] }>("/api/admin/reportConfigRecords", query),
    );
    // Without an answer nothing is dispatched, so a failed request doesn't pass for a report with
    // no runs.
    if (answer) await context.dispatch(VornalixAdminActions.Actions.FetchedReportConfigRecord(answer));
  },
  FetchedReportConfigRecord: SimpleAction<{ records?: ReportConfigRunRecord[] }>(),
  CloseReportConfigRecordModal: SimpleAction(),

  async FetchReportConfigEmails(context: HandlerContext, query: { reportConfigId: Id }): Promise<void> {
    context.dispatchMe();
    const answer = await attempt(context, () =>
      http.query<{ reportConfigEmails?: ReportConfigEmailStatus[] }>("/api/admin/reportConfigEmails", query),
    );
    if (answer) await context.dispatch(VornalixAdminActions.Actions.FetchedReportConfigEmails(answer));
  },
  FetchedReportConfigEmails: SimpleAction<{ reportConfigEmails?: ReportConfigEmailStatus[] }>(),
  CloseReportConfigEmailModal: SimpleAction(),

  ChangeReportsPage: SimpleAction<{ page: ReportsState["page"]; currentReport: ScheduledReportConfig | null }>(),
  UpdateReportConfigFields: SimpleAction<Partial<ScheduledReportConfig>>(),

  /** Opens the form on a stored report, or on a new one. */
  async ToReportConfigPage(
    { dispatch, dispatchMe }: HandlerContext,
    { currentReport = {} }: { currentReport?: ScheduledReportConfig } = {},
  ): Promise<void> {
    dispatchMe();
    await dispatch(VornalixAdminActions.Actions.ChangeReportsPage({ page: "config", currentReport }));
  },

  async ToReportsPage({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    dispatchMe();
    await dispatch(VornalixAdminActions.Actions.ChangeReportsPage({ page: "reports", currentReport: null }));
  },

  /** The report in the form. Unless it is saved, the form stays as it is. */
  async SaveReportConfig(context: HandlerContext): Promise<void> {
    const { FetchReportConfigs, ToReportsPage } = VornalixAdminActions.Actions;
    // Two versions are needed: the one being edited, and the one the form was opened with, which
    // tells what the user has changed.
    const [report, opened] = [reportsOf(context).get("currentReport"), reportsOf(context).get("openedReport")];
    if (!report) return;
    context.dispatchMe();
    const saving = await saveOverLatest(context, {
      latest: plain<ScheduledReportConfig>(opened ?? report),
      editedOf: (latest: ScheduledReportConfig) => persist(latest),
      stored: opened ?? report,
      edited: report,
      // What is to be sent comes as a store record and is made a plain object, since save spreads
      // it and reads its fields directly.
      send: (edited, since) => save(plain<ScheduledReportConfig>(edited), since),
      labels: LABELS,
    });
    // No result means that nothing was settled by the server, so the form stays and no dialog
    // follows.
    if (!saving) return;
    const { success, message, error } = saving.answer;
    // Only a successful save reloads the list and leaves the form. After a refusal both steps are
    // skipped, so the entries are still there to correct behind the dialog.
    if (success) {
      await context.dispatch(FetchReportConfigs());
      await context.dispatch(ToReportsPage());
    }
    // Only this exact message gets the dialog with the link to the list of domains; other refusals
    // show the server's own error text.
    const refusal: ConfirmationOptions =
      message === "invalid email"
        ? INSECURE_ADDRESS
        : { title: "Saving error occurred", message: error, cancelLabel: "Cancel", okLabel: "Back" };
    await context.dispatch(UIActions.Actions.ShowConfirmation(success ? SAVED : refusal));
  },

  async RemoveReportConfigPage(context: HandlerContext, { id }: { id: Id }): Promise<void> {
    context.dispatchMe();
    const send = () => http.post<unknown>("/api/admin/removeReportConfig", { id });
    // If the answer is lost, a report the server no longer knows counts as removed.
    const look = ifLost(() => isGone(id));
    const removed = await attempt(context, () => pastFailure(send, look), reasonFor);
    // Compared with undefined, not tested for truth, because an empty answer such as null still
    // means that the removal went through.
    if (removed !== undefined) await context.dispatch(VornalixAdminActions.Actions.FetchReportConfigs());
  },

  /** At once, whenever it is due. */
  async sendByReportConfig(context: HandlerContext, { id }: { id: Id }): Promise<void> {
    context.dispatchMe();
    // The request is handed over as a function, so that send can note the latest run before it
    // starts.
    await send(context, id, () => http.post("/api/admin/sendByReportConfig", { id }));
  },

  /** The same run once more. */
  async resendReportConfigByRecord(
    context: HandlerContext,
    run: Partial<ReportConfigRunRecord> & { reportConfigId: Id },
  ): Promise<void> {
    context.dispatchMe();
    // The report's id is used to look up its runs, while the whole run is posted to say which one
    // to repeat.
    await send(context, run.reportConfigId, () => http.post("/api/admin/resendReportConfigByRecord", run));
  },

  FetchReportChangeLog: changeLogOf({
    address: () => "/api/admin/systemRecordsByType",
    type: "Report",
    users: ({ currentState }) => currentState<AdminPageState>().get("vornalixAdmin").get("reportChanges").get("users"),
    // The action is looked up inside the function, so it is needed only once a log has arrived and
    // not while this object is being built.
    fetched: (log): DeferredAction<unknown> => VornalixAdminActions.Actions.FetchedReportChangeLog(log),
  }),
  FetchedReportChangeLog: SimpleAction<ConfigurationChangeLog>(),

  /** Whether something can be delivered there; not for methods that need no test. */
  async ConnectionTest(context: HandlerContext<DeliveryTest>, delivery: DeliveryTest): Promise<{ success: boolean }> {
    context.dispatchMe(delivery);
    // Undefined when no method is chosen or the method has no test address; then no request is
    // made and the result is success: false.
    const address = delivery.communicationMethod && TEST_ADDRESSES[delivery.communicationMethod];
    const answer =
      address && (await quietly(behind(context), () => http.post<{ success: boolean }>(address, delivery)));
    return { success: answer ? answer.success : false };
  },
};

/** A refusal has a dialog of its own. */
async function save(report: ScheduledReportConfig, since: RequestOptions): Promise<{ answer: SaveAnswer }> {
  // Called without an id, it uses the report's own. If findSame returned 17 for a new report, the
  // body carries id 17; if neither exists, no id is added.
  const send = async (id = report.id) => ({
    answer: await http.post<SaveAnswer>("/api/admin/saveReportConfig", { ...report, ...(id && { id }) }, since),
  });
  // A new one, made a second time, would reach its recipients twice.
  const former = report.id ? undefined : await findSame(report);
  // What is kept secret can't be compared: another version tells that it was saved, too.
  const isSaved = ({ id, version }: ScheduledReportConfig): boolean =>
    !report.id || (id === report.id && version !== report.version);
  try {
    // The await matters: without it a rejected request would leave this function without passing
    // through the catch.
    return await send(former);
  } catch (error) {
    // Only a lost answer is worth a second look. With a former report the look would prove
    // nothing, as that one matches whether or not this save arrived. Otherwise a match for a new
    // report must have appeared since the first search, and a stored one must show another
    // version.
    if (former || !isLost(error) || !(await findSame(report, isSaved))) throw error;
    // Stands in for the answer that was lost, so the caller goes on as after an ordinary success.
    return { answer: { success: true } };
  }
}

/**
 * Both the size of a page asked for and the step between offsets in findSame; the two must stay
 * equal or reports would be skipped or read twice.
 */
const PAGE = 100;

/** The id of a stored report that is the same as this one: an earlier save may have had no answer. */
async function findSame(
  report: ScheduledReportConfig,
  isMeant: (stored: ScheduledReportConfig) => boolean = () => true,
): Promise<Id | undefined> {
  const { reportDataType, dateType, includePatient = null, selectedCcgIds = [] } = report;
  // Narrows the search on the server by four settings, which go by other names there. The full
  // comparison is left to isSameReport.
  const query = { reportType: [reportDataType], dateType: [dateType], includePatient, ccgIds: selectedCcgIds };
  // The loop ends only by the return inside it. With a count of 250 it asks for offsets 0, 100 and
  // 200, and stops as 200 + 50 reaches the count.
  for (let offset = 0; ; offset += PAGE) {
    const { items = [], count } = await http.query<Partial<ReportConfigPage>>("/api/admin/reportConfigs", {
      ...query,
      offset,
      max: PAGE,
    });
    const same = items.find((stored) => isMeant(stored) && isSameReport(stored, report));
    // An empty page ends the search even if the count promises more, which would otherwise loop
    // forever. A missing count is taken as 0, so the first page is then the last.
    if (same || items.length === 0 || offset + items.length >= (count ?? 0)) return same?.id;
  }
}

/** What counts of a report. The form keeps more, of other ways and times; the server tells no password. */
function settingsThatCount({ communicationMethod, dateType }: ScheduledReportConfig) {
  const isByEmail = communicationMethod === "Email";
  const isOnce = dateType === "OneTime";
  // The names depend on the method and frequency. "SFTP/HSCN" with "OneTime" compares
  // confirmEmail, four SFTP fields, sendDate, fromDate and toDate; "Email" with "Days" compares
  // emails, cadence and dateRange, but no sendDay. A new field that makes two reports different
  // has to be added here, or findSame will take them for one.
  return [
    ...(["reportDataType", "includePatient", "selectedServiceIds", "selectedPracticeIds"] as const),
    ...(["communicationMethod", "dateType", isByEmail ? "emails" : "confirmEmail"] as const),
    ...(communicationMethod === "MESH"
      ? (["meshMailboxId", "meshWorkflowId", "meshSubject", "meshOdsCode"] as const)
      : []),
    ...(communicationMethod?.startsWith("SFTP") ? (["sftpIp", "sftpPort", "sftpUsername", "sftpPath"] as const) : []),
    ...(isOnce ? (["sendDate", "fromDate", "toDate"] as const) : (["cadence", "dateRange"] as const)),
    ...(isOnce || dateType === "Days" ? [] : (["sendDay"] as const)),
  ];
}

function isSameReport(stored: ScheduledReportConfig, report: ScheduledReportConfig): boolean {
  // Makes values comparable that differ only in form: ["B ", "a"] and ["a", "b"] both become
  // "a,b". Null, undefined, false, 0 and an empty list all become the empty string, so a setting
  // left out equals one that is switched off.
  const inWords = (value: unknown): string =>
    [value || ""]
      .flat()
      .map((one) => String(one).trim().toLowerCase())
      .sort()
      .join();
  // The fields are chosen by the new report alone. That is enough, because the method and
  // frequency are among them, so a stored report with others fails anyway.
  return settingsThatCount(report).every((name) => inWords(stored[name]) === inWords(report[name]));
}

/** A new run that didn't fail tells that it was sent, though no answer says so: its recipients would get it twice. */
async function send(context: HandlerContext, id: Id, request: () => Promise<unknown>): Promise<void> {
  const sendOnce = async () => {
    // Must be read before the request, as a later look couldn't tell a new run from an old one. If
    // this read fails, nothing is sent.
    const former = await latestRun(id);
    const isSent = async () => {
      const latest = await latestRun(id);
      // With run 7 noted before, a latest run 8 counts as sent even while its success is not yet
      // known, but not when its success is false. If run 7 is still the latest, nothing was sent.
      return latest?.id !== former?.id && latest?.success !== false;
    };
    return pastFailure(request, ifLost(isSent));
  };
  const sent = await attempt(context, sendOnce, reasonFor);
  if (sent !== undefined) await notify("success", `The report (ID: ${id}) has been sent.`, { corner: "topRight" });
}

async function latestRun(reportConfigId: Id): Promise<ReportConfigRunRecord | undefined> {
  const query = { reportConfigId, offset: 0, max: 1 };
  // One record from offset 0 is taken as the latest, which relies on the server listing the newest
  // run first. A report without runs gives undefined.
  const { records } = await http.query<{ records?: ReportConfigRunRecord[] }>("/api/admin/reportConfigRecords", query);
  return records?.[0];
}

/** The server knows no runs of a report that was removed. */
async function isGone(id: Id): Promise<boolean> {
  try {
    await latestRun(id);
    return false;
  } catch (error) {
    // Other failures are passed on: a server that can't be reached says nothing about whether the
    // report still exists.
    if (failureOf(error).status === 404) return true;
    throw error;
  }
}

/** The number of a report is not to be dialled. */
function reasonFor(error: unknown): AlertOptions | undefined {
  // Without a reason there are no alert options either, so undefined is passed through to attempt.
  const message = reasonOf(error);
  return message === undefined ? undefined : { message, numberMingling: false };
}
