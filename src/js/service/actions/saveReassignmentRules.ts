import type { ReassignmentRuleSet } from "../../common/records/services/ReassignmentRules";
import { failureOf, http } from "../../common/utils/server/http";
import { mustSucceed } from "../../common/utils/server/mustSucceed";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { persist } from "../../common/utils/store/persistent";
import { autosaveAfter } from "../../common/utils/typing/autosave";
import { holdWork } from "../../common/utils/typing/unsavedWork";
import type { ServicePageState } from "../store";
import { ownServiceAddress, selectedService } from "../utils/managedService";
import {
  hasEmptiedCopy,
  isUnsaved,
  type RuleList,
  type Rules,
  savedRules,
  sentRules,
  toldRules,
  withLatest,
} from "../utils/reassignmentRules";
import { announceSaved } from "./announceSaved";
import { ServiceActions } from "./ServiceActions";
import { changeTree, fetchLatest, isSavedFirst } from "./saveConfiguration";

/** For whoever goes on to the next specialist. */
const SAVE_DELAY = 2000;

const ADDRESSES = { rules: "reassignments", departmentRules: "serviceReassignments" } as const;

type Context = Pick<HandlerContext, "currentState" | "dispatch">;

const rulesIn = ({ currentState }: Context) => currentState<ServicePageState>().get("service").get("reassignmentRules");

/** Edits are asked about before their writer leaves the view, or the page. */
export function holdReassignmentRules(context: Context): void {
  const { ResetReassignmentRule, ResetServiceReassignmentRule } = ServiceActions.Actions;
  function discard(): void {
    context.dispatch(ResetReassignmentRule());
    context.dispatch(ResetServiceReassignmentRule());
  }
  holdWork(() => {
    const set = rulesIn(context);
    const service = selectedService(context);
    if (!set || !service || !(isUnsaved("rules", set) || isUnsaved("departmentRules", set))) return [];
    return [{ name: `rules of service ${service.get("id")}`, drop: discard }];
  });
}

const delay = autosaveAfter(SAVE_DELAY);
let waiting: (() => void)[] = [];

/** The specialists' rules, some time after the last press. Whoever has pressed meanwhile waits for the same save. */
export function saveRulesSoon(context: HandlerContext): Promise<void> {
  return new Promise((resolve) => {
    waiting.push(resolve);
    delay.saveSoon(async () => {
      const served = waiting;
      waiting = [];
      await saveRules(context, "rules").finally(() => {
        for (const goOn of served) goOn();
      });
    });
  });
}

/** The list goes to the server whole. Who has rules of their own then is in the service's record. */
export async function saveRules(context: HandlerContext, list: RuleList): Promise<void> {
  const { CancelSavingReassignmentRules, FetchedReassignmentRules, SavingReassignmentRules } = ServiceActions.Actions;
  if (!(await isSavedFirst(context))) return;
  const set = rulesIn(context);
  if (!set) return;

  context.dispatchMe();
  context.dispatch(SavingReassignmentRules());
  const address = ownServiceAddress(context);
  const isSaved = await changeTree(
    context,
    async () => {
      const [answer, service] = await Promise.all([
        http.get<ReassignmentRuleSet>(`${address}/${ADDRESSES.rules}`),
        fetchLatest(address),
      ]);
      const latest = withLatest(set, toldRules(mustSucceed(answer)), persist(service.specialists ?? []));
      const send = (rules: Rules) =>
        http.postJson<ReassignmentRuleSet>(`${address}/${ADDRESSES[list]}`, { rules: sentRules(rules) });
      // Whoever follows the service's rules would go on with them if none were sent: they get the copy first.
      if (list === "rules" && hasEmptiedCopy(latest)) mustSucceed(await send(savedRules(list, latest)));
      return send(latest.get(list));
    },
    (error) => `There was an error saving configuration [${failureOf(error).status}]. Please try again later.`,
    { onDone: (answer) => context.dispatch(FetchedReassignmentRules({ ...answer, saved: list })) },
  );
  if (isSaved) await announceSaved();
  else context.dispatch(CancelSavingReassignmentRules());
}
