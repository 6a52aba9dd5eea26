/*
 * Gives browser tests a small page and pictures to put into it. The page is bound to a fresh
 * store: dispatching a request to that store makes the review or the editor appear, and both
 * vanish when their request leaves the state. Tests thus drive the components through the same
 * actions as the program does.
 */
import type { MapOf } from "immutable";
import { render } from "vitest-browser-react";
import { drawPicture } from "../../../platform/drawPicture";
import { connectStore, createImmutableStore, type ImmutableStore } from "../../immutable-store";
import type { CommonState } from "../../reducers/CommonState";
import { type ImagesState, images } from "../../reducers/images";
import { ui } from "../../reducers/ui";
import { user } from "../../reducers/user";
import { Dialogs } from "../dialogs/Dialogs";
import { EditImageModal } from "../EditImageModal";
import { Theme } from "../frame/Theme";
import { EditImagesModal } from ".";

type State = CommonState & { images: MapOf<ImagesState> };

/** A page that shows the review and the editor when they are asked for. */
export async function openPage(): Promise<ImmutableStore<State>> {
  // A new store for each call, so no request is carried over from one test to the next.
  const store = createImmutableStore<State>({ ui, user, images });
  // The review stays mounted beneath the editor, because the two requests are separate fields of
  // the state. Its entries are thus still there when the editor hands back a result.
  const Page = connectStore<State>((props) => {
    const editing = props.store.get("images").get("editing");
    const editingImages = props.store.get("images").get("editingImages");
    return (
      <Theme>
        {editingImages && <EditImagesModal editing={editingImages} dispatch={props.dispatch} />}
        {editing && <EditImageModal editing={editing} dispatch={props.dispatch} />}
        <Dialogs {...props} />
      </Theme>
    );
  }, store);
  await render(<Page />);
  return store;
}

/** White on the left, green on the right. */
export async function paintPicture(width: number, height: number): Promise<File> {
  // Paints the right half only: at a width of 200, the pixels from 100 to 200.
  const draw = (context: CanvasRenderingContext2D): void => {
    context.fillStyle = "lime";
    context.fillRect(width / 2, 0, width / 2, height);
  };
  // Whatever its size, each picture is called rash.png, the name by which tests find its button.
  return new File([await drawPicture(width, height, draw, "image/png")], "rash.png", { type: "image/png" });
}
