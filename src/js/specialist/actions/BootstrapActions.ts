import { Set as ImmutableSet, is } from "immutable";
import { reportFailure } from "../../common/actions/attempt";
import { bootstrapActions } from "../../common/actions/bootstrapActions";
import { StatsActions } from "../../common/actions/StatsActions";
import { UIActions } from "../../common/actions/UIActions";
import { UserActions } from "../../common/actions/UserActions";
import type { Id } from "../../common/records/people/UserRecord";
import { isApp } from "../../common/utils/screen/device";
import { coverOfPage } from "../../common/utils/session/sharedSession";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { ownServices } from "../utils/ownServices";
import { pushMessages, sharedInboxTopics } from "../utils/pushMessages";
import { unsavedAnswer } from "./answerSaving";
import { checkOpenCase } from "./checkOpenCase";
import { holdOpenText } from "./draftSaving";
import { LiveCallActions } from "./LiveCallActions";
import { openCase } from "./openCase";
import { refreshLists } from "./refreshLists";
import { SpecialistDashboardActions } from "./SpecialistDashboardActions";
import { SpecialistScheduleActions } from "./SpecialistScheduleActions";

/** In milliseconds. Long enough to take up another device and write there. */
const ABSENCE = 15_000;

let heedsPhone = false;
let heedsReturn = false;
/** Those that the shared inbox's filter has begun with. */
let serviceIds = ImmutableSet<Id>();

/** What the specialist application needs once it knows who is signed in. */
export const BootstrapActions = bootstrapActions({
  hold: holdOpenText,

  begin(context) {
    followServices(context);
    if (isApp()) heedPhone(context);
    heedReturn(context);
    context.dispatch(StatsActions.Actions.CurrentBooking()).catch(reportFailure);
    const isChecked = checkOpenCase(context, true);
    // Words for one question would be saved as the answer to the next. A first report waits for nothing.
    return unsavedAnswer() ? isChecked : undefined;
  },

  async followAccount(context) {
    await context.dispatch(UserActions.Actions.RefreshUser());
    followServices(context);
  },

  messages: pushMessages,
  topics(context, userId) {
    const services = context.currentState().getIn(["user", "hospitalDepartments"]) ?? [];
    return sharedInboxTopics(
      context,
      userId,
      services.map((service) => service.get("id")),
    );
  },

  async catchUp(context, isStart) {
    await context.dispatch(LiveCallActions.Actions.RefreshLiveCall());
    await refreshLists(context);
    // A rota that was left open may be that of another week by now.
    if (!isStart) await context.dispatch(SpecialistScheduleActions.Actions.RefreshSchedules());
  },
});

/** The shared inbox shows those of a new service, too. As long as they stay the same, so does what is chosen of them. */
function followServices({ currentState, dispatch }: Pick<HandlerContext, "currentState" | "dispatch">): void {
  const ids = ownServices(currentState().get("user"))
    .map((service) => service.get("id"))
    .toSet();
  if (is(ids, serviceIds)) return;
  serviceIds = ids;
  dispatch(SpecialistDashboardActions.Actions.FetchDashboardFilter([...ids]));
}

/** The phone tells when the application goes to the background and comes back. */
function heedPhone({ dispatch }: Pick<HandlerContext, "dispatch">): void {
  const { WindowBlurred, WindowFocused } = UIActions.Actions;
  if (heedsPhone) return;
  heedsPhone = true;
  document.addEventListener("pause", () => dispatch(WindowBlurred()));
  // While it still tells, the phone's system holds back whatever asks the user something.
  document.addEventListener("resume", () => setTimeout(() => dispatch(WindowFocused())));
}

/** Whoever comes back may have written on at another device, without a lock in between. */
function heedReturn(context: Pick<HandlerContext, "currentState" | "dispatch">): void {
  if (heedsReturn) return;
  heedsReturn = true;
  let activeAt = Date.now();
  const noteActivity = (): void => {
    if (document.hidden) return;
    const wasAway = Date.now() - activeAt > ABSENCE;
    activeAt = Date.now();
    if (!wasAway || coverOfPage()) return;
    const call = openCase(context);
    // The editor of an answer would be built anew, and lose its preview and the cursor.
    if (!call?.get("clarified") && !call?.get("isAddendum")) void checkOpenCase(context, true);
  };
  for (const activity of ["pointermove", "pointerdown", "keydown"]) {
    window.addEventListener(activity, noteActivity, true);
  }
  // Before the first key: whatever that is typed into takes the place of what was added there.
  window.addEventListener("focus", noteActivity);
  document.addEventListener("visibilitychange", noteActivity);
}
