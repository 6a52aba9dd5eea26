/*
 * Saves the user's profile, photo rotation and call PIN, and passes the record that the server
 * sends back to the state through UserFetched. SaveProfile and UpdateUserAvatarRotate send their
 * own action on with dispatchMe before the request starts, and leave the state's record alone if
 * it fails. SetCallPin makes no request itself: it goes through SaveProfile and uses the error
 * callback to come back to its prompt.
 */
import type { MapOf } from "immutable";
import type { Id, UserRecord } from "../../records/people/UserRecord";
import type { UserState } from "../../reducers/user";
import { http } from "../../utils/server/http";
import { path } from "../../utils/server/path";
import { type HandlerContext, SimpleAction } from "../../utils/store/buildActions";
import { centred } from "../../utils/texts/markup";
import { attempt, notCompleted } from "../attempt";
import { UIActions } from "../UIActions";
import { UserActions } from ".";

/** Edited fields of the user's record by name; a new photo is a file. */
type ProfileFields = Record<string, unknown>;

/**
 * Only id and changeSet travel on with the action; the rest steers the handler.
 */
type ProfileSave = {
  id: Id;
  changeSet: ProfileFields;
  /** The page is about to go. */
  isClosing?: boolean;
  onSuccess?: (record: UserRecord) => void;
  /**
   * When given, it replaces the usual error message, so the caller has to tell the user.
   */
  onError?: (error: unknown) => void;
};

const CALL_PIN = "Update call PIN";
const PIN_IN_USE = centred("This PIN is already in use. Please choose another PIN.");

/** The user's own profile. */
export const profileHandlers = {
  ShowProfile: SimpleAction(),

  /** Edits that were not saved give way to the server's record. */
  async HideProfile({ dispatch, dispatchMe }: HandlerContext): Promise<void> {
    const { FetchUser } = UserActions.Actions;
    dispatchMe();
    await dispatch(FetchUser());
  },

  UpdateProfileFields: SimpleAction<ProfileFields>(),

  async SaveProfile(
    context: HandlerContext<Pick<ProfileSave, "id" | "changeSet">>,
    { id, changeSet, isClosing, onSuccess, onError }: ProfileSave,
  ): Promise<void> {
    const { UserFetched } = UserActions.Actions;
    const appId = context.currentState().getIn(["ui", "appId"]);
    context.dispatchMe({ id, changeSet });
    const save = async (): Promise<UserRecord> => {
      // A missing appId adds no field at all. A present one comes last and would win over a field
      // of that name in the change set.
      const fields = { ...changeSet, ...(appId && { appId }) };
      const answer = await http.upload<Partial<UserRecord>>(path`/user/${id}/profile`, fields, {
        keepalive: isClosing,
      });
      // An answer without a user is turned into an error, so that it is handled like a failed
      // request and never replaces the record.
      if (!isUserRecord(answer)) throw new Error("The server did not save the profile");
      return answer;
    };
    // Whoever takes the error tells it.
    const record = await attempt(context, save, onError ? (error) => void onError(error) : notCompleted);
    if (!record) return;
    // Runs before the new record is dispatched, so the callback still finds the former one in the
    // state.
    onSuccess?.(record);
    context.dispatch(UserFetched(record));
  },

  async UpdateUserAvatarRotate(context: HandlerContext): Promise<void> {
    const { UserFetched } = UserActions.Actions;
    const appId = context.currentState().getIn(["ui", "appId"]);
    const rotate = async (): Promise<UserRecord> => {
      const record = await http.post<UserRecord & { id?: Id }>("/api/user/rotate", { appId });
      // An answer can arrive without a record in it; the missing id makes it a failure.
      if (!record.id) throw new Error("The server did not rotate the image");
      return record;
    };
    context.dispatchMe();
    const record = await attempt(context, rotate, "There was an error rotating the image. Please try again later.");
    if (record) context.dispatch(UserFetched(record));
  },

  /** Asks until a PIN is accepted or none is given. */
  SetCallPin({ dispatch }: HandlerContext, user: MapOf<UserState>): void {
    const { SaveProfile } = UserActions.Actions;
    const { ShowAlert, ShowPrompt } = UIActions.Actions;
    const id = user.get("id");
    if (!id) return;

    const ask = (): void => {
      dispatch(
        ShowPrompt({
          title: CALL_PIN,
          message: "Enter a 6 digit PIN code to identify yourself",
          pin: true,
          // An empty or cancelled prompt ends the questions. Otherwise blanks go first, so "123
          // 456" is saved as 123456.
          callback: (answer) => answer && save(String(answer).replace(/\s/g, "")),
        }),
      );
    };
    const save = (callPin: string): void => {
      const askAgain = (): void => {
        // The prompt returns only when the alert has been closed, which makes the loop go ask,
        // save, alert, ask.
        dispatch(ShowAlert({ title: CALL_PIN, message: PIN_IN_USE, callback: ask }));
      };
      dispatch(SaveProfile({ id, changeSet: { callPin }, onError: askAgain }));
    };
    // Called last, since ask and save refer to each other and both must be defined by then.
    ask();
  },
};

function isUserRecord(answer: Partial<UserRecord> | null): answer is UserRecord {
  return answer?.user !== undefined;
}
