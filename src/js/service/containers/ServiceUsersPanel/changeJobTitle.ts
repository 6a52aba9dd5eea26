/*
 * Prompts for a new job title and dispatches the update for a specialist or for somebody else,
 * with a way to ask again if it is refused.
 */
import { prompted } from "../../../common/actions/prompted";
import type { PromptOptions } from "../../../common/records/dialogs";
import type { Id } from "../../../common/records/UserRecord";
import type { Dispatch } from "../../../common/utils/buildActions";
import { ServiceActions } from "../../actions/ServiceActions";

const { UpdateAdminJobTitle, UpdateSpecialistJobTitle } = ServiceActions.Actions;

const QUESTION = { message: "Please enter the user's new job title" };

/** A specialist has a title for each service, everybody else the one in their profile. */
export async function changeJobTitle(
  id: Id,
  title: string,
  isSpecialist: boolean,
  dispatch: Dispatch,
  question: Pick<PromptOptions, "title" | "message"> = QUESTION,
  typed = title,
): Promise<void> {
  const introduction = await prompted({ dispatch }, { ...question, text: true, input: typed });
  // A dismissed prompt, a blank text and the unchanged title all end here without an update.
  if (typeof introduction !== "string" || !introduction.trim() || introduction === title) return;
  // The old title stays the one to compare with, and only the typed text is replaced. If "Matron"
  // is refused for a "Nurse", the prompt opens with "Matron", and sending it again still counts as
  // a change.
  const onRefused = (): unknown => changeJobTitle(id, title, isSpecialist, dispatch, question, introduction);
  await dispatch(
    isSpecialist
      ? UpdateSpecialistJobTitle({ specialistId: id, introduction, onRefused })
      : UpdateAdminJobTitle({ userId: id, introduction, onRefused }),
  );
}
