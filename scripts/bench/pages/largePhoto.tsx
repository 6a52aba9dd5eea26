/// <reference types="vite/client" />
import "../../../src/js/common/index";
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import { EditImageModal } from "../../../src/js/common/components/EditImageModal";
import { connectStore, createImmutableStore } from "../../../src/js/common/immutable-store";
import type { CommonState } from "../../../src/js/common/reducers/CommonState";
import { type ImagesState, images } from "../../../src/js/common/reducers/images";
import { ui } from "../../../src/js/common/reducers/ui";
import { user } from "../../../src/js/common/reducers/user";
import { showPage } from "../../../src/js/common/showPage";

type State = CommonState & { images: MapOf<ImagesState> };

const store = createImmutableStore<State>({ ui, user, images });

/** As many pixels as a phone's camera takes. */
async function takePhoto(): Promise<Blob> {
  const canvas = new OffscreenCanvas(4000, 3000);
  const context = canvas.getContext("2d");
  // Stripes of 20 pixels: 4000 / 20 makes 200, the last from 3980 to the edge. Hues come round
  // after 360 degrees, so the colours repeat every 18 stripes.
  for (let x = 0; context && x < canvas.width; x += 20) {
    context.fillStyle = `hsl(${x} 50% 50%)`;
    context.fillRect(x, 0, 20, canvas.height);
  }
  return canvas.convertToBlob({ type: "image/jpeg" });
}

/**
 * Holds up the rest of the module: the page appears only when the picture is drawn and encoded, so
 * no click waits for that.
 */
const photo = await takePhoto();

async function openEditor(): Promise<void> {
  // The first click loads this module; later ones get the same one again, without another request.
  const { ImageActions } = await import("../../../src/js/common/actions/ImageActions");
  store.dispatch(ImageActions.Actions.EditImage({ file: photo }));
}

/** A photograph that is opened, turned and saved. */
const Page = connectStore<State>(({ store, dispatch }): ReactElement => {
  // `openEditor` hands nothing to this component: the dialog shows as long as the store has
  // something in `editing`, and goes when that is empty.
  const editing = store.get("images").get("editing");
  return (
    <>
      <button type="button" onClick={openEditor}>
        Open
      </button>
      {editing && <EditImageModal editing={editing} dispatch={dispatch} />}
    </>
  );
}, store);

showPage(<Page />);
