/*
 * Builds the `UI` actions from start-up, progress, focus and layout handlers together with those
 * for dialogs and patient look-ups from the two neighbouring modules. Start-up fetches the user
 * first and announces `Bootstrapped` only while no cover lies over the page. Actions made with
 * `SimpleAction` have no handler logic here.
 */
import type { UserRecord } from "../../records/people/UserRecord";
import type { AppId, PushClient, UploadProgress, View } from "../../reducers/ui";
import type { Wait } from "../../reducers/waits";
import { coverOfPage, watchCover } from "../../utils/session/sharedSession";
import { buildActions, type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { dialogHandlers } from "./dialogs";
import { patientLookUpHandlers } from "./patientLookUp";

/** The frame around the screens: start-up, the busy overlay, dialogs, menu, sidebar and the live channel's state. */
export const UIActions = buildActions(
  {
    /**
     * Without an id for the page of a role whose application does not exist yet. A page that starts locked learns who
     * can open it, and begins once they have.
     */
    async Bootstrap(
      { dispatch, dispatchMe }: HandlerContext<AppId | undefined>,
      appId: AppId | undefined,
    ): Promise<void> {
      await dispatchMe(appId);
      // Imported when start-up runs and not with this module, so neither module needs the other to
      // be evaluated first.
      const { UserActions } = await import("../UserActions");
      const begin = async (): Promise<void> => {
        await dispatch(UserActions.Actions.FetchUser());
        // Asked after the user was fetched, because the page may be covered by then. In that case
        // `Bootstrapped` waits until the cover is gone.
        if (!coverOfPage()) await dispatch(UIActions.Actions.Bootstrapped());
      };
      await begin();
      const isLocked = coverOfPage() !== null;
      // A promise's function runs at once, so the cover is watched on pages that started unlocked
      // too. When a later lock is opened, the user is fetched and `Bootstrapped` dispatched again;
      // further calls of `resolve` have no effect.
      const reopened = new Promise<void>((resolve) => {
        watchCover(() => {
          if (coverOfPage()) return;
          window.alreadyLoggedOut = false;
          begin().then(resolve);
        });
      });
      // Callers of a locked page wait until it has been opened and has begun. Otherwise start-up
      // is already complete.
      if (isLocked) await reopened;
    },

    /** The user is known, or has opened the lock. */
    async Bootstrapped({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
      await dispatchMe();
      if (window.BOOTSTRAPPED_ACTION) await dispatch(window.BOOTSTRAPPED_ACTION());
    },

    /** `whileBusy` and its neighbours dispatch these. */
    Busy: SimpleAction<Wait | undefined>(),
    NotBusy: SimpleAction<Wait | undefined>(),
    SearchBusy: SimpleAction(),
    SearchNotBusy: SimpleAction(),

    Progress({ dispatchMe }: HandlerContext<number>, percentage: number): void {
      console.log("progress", percentage);
      dispatchMe(percentage);
    },

    ProgressList({ dispatchMe }: HandlerContext<UploadProgress>, progress: UploadProgress): void {
      console.log("ProgressList", progress);
      dispatchMe(progress);
    },

    CancellableBusy: SimpleAction<(() => void) | undefined>(),

    CancelBusy({ currentState, dispatchMe }: HandlerContext): void {
      // Called before the dispatch, while the function is still in the state. With nothing to
      // cancel, only the action goes out.
      const cancel = currentState().getIn(["ui", "cancellable"]);
      if (cancel) cancel();
      dispatchMe();
    },

    UserFetched: SimpleAction<UserRecord>(),

    ToggleMenu: SimpleAction(),
    HideMenu: SimpleAction(),
    EndInitAni: SimpleAction(),
    ToggleSidebar: SimpleAction(),
    HideSidebar: SimpleAction(),
    GiveBackSidebar: SimpleAction(),
    AssistantHideSidebar: SimpleAction(),
    SetCurrentView: SimpleAction<View>(),

    ...dialogHandlers,
    ...patientLookUpHandlers,

    UsersnapLoaded: SimpleAction(),
    DisableNavigation: SimpleAction(),
    EnableNavigation: SimpleAction(),
    DisableBack: SimpleAction(),
    WebsocketConnected: SimpleAction<PushClient>(),
    WebsocketDisconnected: SimpleAction(),
    ShownMaximisedModal: SimpleAction(),
    HiddenMaximisedModal: SimpleAction(),

    WindowFocused({ dispatch, dispatchMe }: HandlerContext): void {
      console.log("app focused");
      dispatchMe();
      // The global may be absent, a single creator or a list: `undefined` becomes `[]`, `f`
      // becomes `[f]`, and `[f, g]` stays two entries after `flat`.
      for (const createAction of [window.WINDOW_FOCUSED_ACTIONS ?? []].flat()) dispatch(createAction());
    },

    WindowBlurred({ dispatchMe }: HandlerContext): void {
      console.log("app blurred");
      dispatchMe();
    },

    ShowStatusReportBar: SimpleAction<string>(),
    UpdateStatusReportUrl: SimpleAction<string | undefined>(),
    HideStatusReportBar: SimpleAction(),
  },
  "UI",
);
