import type { MapOf } from "immutable";
import type { Id } from "../../common/records/people/UserRecord";
import type { UserState } from "../../common/reducers/user";
import { path } from "../../common/utils/server/path";
import type { HandlerContext } from "../../common/utils/store/buildActions";
import { patch } from "../../common/utils/store/persistent";
import type { PracticePageState } from "../store";

type Context = Pick<HandlerContext, "currentState">;

/** The practice that the page works for, once that is known. */
export const managedPractice = ({ currentState }: Context): Id | undefined =>
  currentState().get("user").get("currentManagingPracticeId") ?? undefined;

/** Its record, once the server has told it. */
export const selectedPractice = ({ currentState }: Context) =>
  currentState<PracticePageState>().get("practice").get("selected");

/** For screens of the referrer's that ask where their user sees patients. */
export const workingHere = (user: MapOf<UserState>): MapOf<UserState> =>
  patch(user, { practices: user.get("managingPractices"), currentPracticeId: user.get("currentManagingPracticeId") });

/** With the user, who may see more or less of it. */
export function practiceViewer(context: Context) {
  const practice = selectedPractice(context);
  return practice && { practice, isSecretary: context.currentState().get("user").get("isSecretary") };
}

export const practiceAddress = (practiceId: Id): string => path`/api/admin/practices/${practiceId}`;

/** For actions that say which practice they mean. */
export type InPractice = { practiceId: Id };
export const addressIn = ({ practiceId }: InPractice): string => practiceAddress(practiceId);

/** For what can only be done once the page knows its practice. */
export function ownPractice(context: Context): Id {
  const practiceId = managedPractice(context);
  if (!practiceId) throw new Error("The page works for no practice");
  return practiceId;
}

export const ownPracticeAddress = (context: Context): string => practiceAddress(ownPractice(context));
