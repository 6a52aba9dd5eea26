/*
 * Builds the handlers that change settings of one practice or of a whole group. Both kinds
 * dispatch a plain action first and then post the settings through changeCcg. A practice is
 * addressed below the managed group, and its figures are fetched anew after a successful change; a
 * group is addressed by the ccgId passed in, and no figures follow.
 */
import type { Id } from "../../../common/records/people/UserRecord";
import type { RequestFields } from "../../../common/utils/server/formEncode";
import { http } from "../../../common/utils/server/http";
import { path } from "../../../common/utils/server/path";
import type { HandlerContext } from "../../../common/utils/store/buildActions";
import { ccgAddress, ownCcgAddress } from "../../utils/managedCcg";
import { CcgActions } from ".";
import { changeCcg } from "./changeCcg";

/** Where reports go, and whether patients are offered theirs by text message. */
type ReportDelivery = {
  reportDeliverySetting: string;
  /** Sent as JSON. */
  reportDeliveryOptionSettings: unknown;
  ifShowPatientsSMS: boolean;
  defaultCheckedPatientsSMS: boolean;
};

type InPractice = { practiceId: Id };
type InCcg = { ccgId: Id };

/** Settings of one practice; the figures follow. Named are the fields that the plain action carries. */
export const practiceSwitches = {
  SwitchDisabledMode: (
    context: HandlerContext,
    { practiceId, disabledModa }: InPractice & { disabledModa: RequestFields },
  ): Promise<void> => {
    // Written by hand because the fields inside disabledModa are themselves the body: {
    // disabledModa: { calls: true } } is sent as { calls: true }. The plain action carries
    // nothing.
    context.dispatchMe();
    return switchInPractice(context, practiceId, disabledModa);
  },
  SwitchPracticeMode: practiceSwitch<{ mode: string }>("mode"),
  SwitchPracticeReportDeliverySetting: practiceSwitch<ReportDelivery>(
    "reportDeliverySetting",
    "reportDeliveryOptionSettings",
  ),
  SwitchPracticeEmisReportMode: practiceSwitch<{ emisReportMode: string }>("emisReportMode"),
  SwitchPracticeSystemOneReportMode: practiceSwitch<{ systemOneReportMode: string }>("systemOneReportMode"),
};

/** The same for all practices of a group. */
export const ccgSwitches = {
  SwitchCcgReportDeliverySetting: ccgSwitch<ReportDelivery>(
    "reportDeliverySetting",
    "reportDeliverySetting",
    "reportDeliveryOptionSettings",
  ),
  SwitchCcgEmisReportMode: ccgSwitch<{ emisReportMode: string }>("emisReportMode", "emisReportMode"),
  SwitchCcgSystemOneReportMode: ccgSwitch<{ systemOneReportMode: string }>(
    "systemOneReportMode",
    "systemOneReportMode",
  ),
  SwitchCcgEnabledMode: ccgSwitch<{ enabledMode: unknown }>("updateEnabledMode"),
};

/**
 * Has to stay a function declaration, as practiceSwitches calls it while the module loads, before
 * a const down here would have its value. The consts pick and sent are first used when a handler
 * runs.
 */
function practiceSwitch<Settings extends RequestFields>(...told: (keyof Settings & string)[]) {
  return async (context: HandlerContext<RequestFields>, change: InPractice & Settings): Promise<void> => {
    // The id goes into the address and the plain action, but not into the body.
    const { practiceId, ...settings } = change;
    context.dispatchMe(pick(change, ["practiceId", ...told]));
    await switchInPractice(context, practiceId, settings);
  };
}

async function switchInPractice(
  context: Pick<HandlerContext, "currentState" | "dispatch">,
  practiceId: Id,
  settings: RequestFields,
): Promise<void> {
  const address = ownCcgAddress(context) + path`/practices/${practiceId}`;
  const isDone = await changeCcg(context, () => http.post(address, sent(settings)));
  // The figures are asked for after the change is done, so that they can reflect it; without
  // success there is nothing new to fetch.
  if (isDone) await context.dispatch(CcgActions.Actions.FetchCcgData());
}

/**
 * The first argument is the end of the address and the rest are field names, which is why the same
 * word may stand twice in a call.
 */
function ccgSwitch<Settings extends RequestFields>(end: string, ...told: (keyof Settings & string)[]) {
  return async (context: HandlerContext<RequestFields | undefined>, change: InCcg & Settings): Promise<void> => {
    const { ccgId, ...settings } = change;
    // Without names, as for SwitchCcgEnabledMode, the plain action carries undefined, not an empty
    // object.
    context.dispatchMe(told.length ? pick(change, told) : undefined);
    await changeCcg(context, () => http.post(`${ccgAddress(ccgId)}/${end}`, sent(settings)));
  };
}

const pick = (fields: RequestFields, names: string[]): RequestFields =>
  Object.fromEntries(names.map((name) => [name, fields[name]]));

/**
 * The options are turned to JSON just when they are given, so the other switches send no such
 * field.
 */
const sent = ({ reportDeliveryOptionSettings: options, ...settings }: RequestFields): RequestFields =>
  options === undefined ? settings : { ...settings, reportDeliveryOptionSettings: JSON.stringify(options) };
