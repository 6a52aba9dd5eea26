/*
 * Turns the picture about its own middle as the pointer is dragged. Each drag event adds to the
 * current rotation what the pointer has moved since the event before, so no state is kept between
 * them.
 */
import { getEnabledElement, type StackViewport, utilities } from "@cornerstonejs/core";
import { BaseTool, type Types } from "@cornerstonejs/tools";
import { PATCHED_ROTATE_STRATEGY } from "./rotation";

type Drag = Types.EventTypes.MouseDragEventType | Types.EventTypes.TouchDragEventType;

/** Turns the picture with the pointer; the toolkit's own tool turns faster the longer one drags. */
export class RotateTool extends BaseTool {
  static override toolName = "Rotate";

  constructor(toolProps = {}) {
    super(toolProps, { supportedInteractionTypes: ["Mouse", "Touch"] });
  }

  /**
   * Arrow functions, so that `this` holds when the toolkit calls them on their own.
   */
  mouseDragCallback = (event: Drag): void => this.#turn(event);
  touchDragCallback = (event: Drag): void => this.#turn(event);

  #turn({ detail: { element, lastPoints, currentPoints } }: Drag): void {
    const viewport = getEnabledElement(element)?.viewport as StackViewport;
    const { dimensions, imageData } = viewport.getImageData();
    // Half the columns and rows: 512 by 256 gives [256, 128, 0]. Going on to canvas coordinates
    // puts the centre in the same space as the pointer, even after panning or zooming.
    const middle = utilities.transformIndexToWorld(imageData, [dimensions[0] / 2, dimensions[1] / 2, 0]);
    const centre = viewport.worldToCanvas(middle);
    const { rotation = 0 } = viewport.getViewPresentation();
    viewport.setViewPresentation({
      rotation: PATCHED_ROTATE_STRATEGY(rotation, centre, lastPoints.canvas, currentPoints.canvas),
    });
    // A new presentation isn't drawn by itself. The drawing also makes the study read its view,
    // and so updates the rotation on show.
    viewport.render();
  }
}
