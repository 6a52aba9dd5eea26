import type { HandlerContext } from "../../common/utils/store/buildActions";
import type { Holding } from "../../common/utils/store/holding";
import type { WritingState } from "../../doctor/reducers/livecall/LiveCallState";
import type { PracticePageState } from "../store";

/** The wizard's step at which a case is written. */
const WRITING = 5;

/** A secretary is at work on one. */
export function isDraftOpen(store: Holding<WritingState>): boolean {
  return store.get("livecall").get("newCall").get("step") === WRITING;
}

/** What was typed last follows behind the next view. */
export async function leaveDraft({
  currentState,
  dispatch,
}: Pick<HandlerContext, "currentState" | "dispatch">): Promise<void> {
  if (!isDraftOpen(currentState<PracticePageState>())) return;
  const [{ LiveCallActions }, { ImageActions }] = await Promise.all([
    import("../../doctor/actions/LiveCallActions"),
    import("../../common/actions/ImageActions"),
  ]);
  await dispatch(LiveCallActions.Actions.Opened());
  // Its files are chosen in dialogs that would open again over another patient's draft.
  const { EditedImage, EditedImages, HideImagesModal } = ImageActions.Actions;
  for (const cancel of [HideImagesModal(true), EditedImage(null), EditedImages(null)]) dispatch(cancel);
}
