import {
  cache,
  Enums,
  eventTarget,
  getShouldUseCPURendering,
  imageLoader,
  metaData,
  type Types,
  utilities,
} from "@cornerstonejs/core";
import { wadouri } from "@cornerstonejs/dicom-image-loader";
import {
  annotation,
  Enums as ToolEnums,
  ToolGroupManager,
  type Types as ToolTypes,
  utilities as toolUtilities,
  ZoomTool,
} from "@cornerstonejs/tools";
import { browserBoxes } from "../../../platform/browserBoxes";
import type { ImageMetadata } from "../../records/files/ImageEditing";
import { type CaptureDetails, captureDetails } from "./captureDetails";
import { entriesOf, imageReferences } from "./imageReferences";
import { imagingEngine, TOOLS, type ToolName } from "./toolkit";

const { IMAGE_RENDERED, STACK_NEW_IMAGE, STACK_VIEWPORT_SCROLL, IMAGE_LOAD_FAILED, VOI_MODIFIED } = Enums.Events;
const { GENERAL_SERIES, IMAGE_PIXEL } = Enums.MetadataModules;
const LOAD_START = "cornerstoneimageloadstart";
const LOAD_PROGRESS = "cornerstoneimageloadprogress";
const LOAD_END = "cornerstoneimageloadend";

const { Primary, Wheel } = ToolEnums.MouseBindings;
const NUMBER_OF_FRAMES = "x00280008";

/** How many files may be fetched in search of the first picture. */
const MAX_TRIED = 3;

const ADVICE = "Please check your network or try again later.";

type LoadEvent = CustomEvent<{ url: string; percentComplete?: number }>;

let opened = 0;

/** One DICOM file, or an archive of them, drawn into an element until it is closed. */
export class Study {
  /** One for each frame; none before they are known. */
  imageIds: string[] = [];
  /** Of the file being fetched, in percent. */
  progress = 100;
  playing = false;
  tool: ToolName | null = null;
  /** How the picture is shown at the moment. */
  view = { zoom: 1, ww: 0, wc: 0, rotation: 0 };

  readonly #id = `study-${++opened}`;
  readonly #engine = imagingEngine();
  readonly #viewport: Types.IStackViewport;
  readonly #tools: ToolTypes.IToolGroup;
  readonly #stopListening: (() => void)[] = [];
  #isClosed = false;
  #kind = "";
  #series = "";
  /** Those that somebody has chosen, by series; with WebGL, the toolkit keeps them itself. */
  readonly #windows = new Map<string, Types.VOIRange>();

  constructor(
    private readonly element: HTMLDivElement,
    private readonly src: string | undefined,
    private readonly metadata: ImageMetadata | null | undefined,
    private readonly onChange: () => void,
  ) {
    this.#listen(window, "resize", () => this.#refit());
    this.#listen(element, IMAGE_RENDERED, () => this.#readView());
    this.#listen(element, STACK_NEW_IMAGE, (event) => this.#noteKind(event as Types.EventTypes.StackNewImageEvent));
    this.#listen(element, STACK_NEW_IMAGE, () => element.style.removeProperty("opacity"));
    if (getShouldUseCPURendering()) {
      this.#listen(element, STACK_NEW_IMAGE, () => queueMicrotask(() => this.#setWindow()));
      this.#listen(element, VOI_MODIFIED, (event) => {
        this.#windows.set(this.#series, (event as Types.EventTypes.VoiModifiedEvent).detail.range);
      });
    }
    this.#listen(element, STACK_VIEWPORT_SCROLL, onChange);
    this.#listen(eventTarget, LOAD_START, (event) => this.#showProgress(event as LoadEvent, 0));
    this.#listen(eventTarget, LOAD_PROGRESS, (event) => this.#showProgress(event as LoadEvent));
    this.#listen(eventTarget, LOAD_END, (event) => this.#showProgress(event as LoadEvent, 100));
    this.#listen(eventTarget, IMAGE_LOAD_FAILED, (event) => this.#reportFailure(event as CustomEvent));

    this.#engine.enableElement({ viewportId: this.#id, element, type: Enums.ViewportType.STACK });
    this.#viewport = this.#engine.getStackViewport(this.#id);
    this.#tools = ToolGroupManager.createToolGroup(this.#id) as ToolTypes.IToolGroup;
    this.#tools.addViewport(this.#id, this.#engine.id);
    for (const { toolName } of [ZoomTool, ...Object.values(TOOLS)]) this.#tools.addTool(toolName);
    this.#load();
  }

  /** The frame on show, from 0. */
  get frame(): number {
    return this.#viewport.getTargetImageIdIndex() || 0;
  }

  get recorded(): CaptureDetails {
    return captureDetails(this.imageIds[this.frame] ?? "");
  }

  /** The marks of the other tools stay, and can't be changed. */
  choose(tool: ToolName): void {
    for (const { toolName } of Object.values(TOOLS)) this.#tools.setToolEnabled(toolName);
    this.#tools.setToolActive(TOOLS[tool].toolName, { bindings: [{ mouseButton: Primary }] });
    this.tool = tool;
    this.onChange();
  }

  showFrame(imageIndex: number): void {
    utilities.jumpToSlice(this.element, { imageIndex, debounceLoading: true });
  }

  play(playing: boolean): void {
    this.playing = playing;
    if (playing) {
      this.#loadAll();
      // A slow machine leaves out frames: the heart beats as fast as it did.
      toolUtilities.cine.playClip(this.element, { waitForRendered: -1 });
    } else {
      toolUtilities.cine.stopClip(this.element);
      this.#hideFormer();
    }
    this.onChange();
  }

  close(): void {
    this.#isClosed = true;
    for (const stop of this.#stopListening) stop();
    toolUtilities.cine.stopClip(this.element);
    annotation.state.removeAllAnnotations();
    ToolGroupManager.destroyToolGroup(this.#id);
    this.#engine.disableElement(this.#id);
    for (const imageId of this.imageIds) {
      if (cache.getImageLoadObject(imageId)) cache.removeImageLoadObject(imageId, { force: true });
    }
    if (this.src) wadouri.dataSetCacheManager.unload(this.src);
  }

  async #load(): Promise<void> {
    if (!this.src) {
      browserBoxes().alert(`Error downloading DICOM file. ${ADVICE}`);
      return;
    }
    const frames = entriesOf(this.metadata) ? 1 : await this.#countFrames(this.src);
    if (this.#isClosed) return;
    this.imageIds = imageReferences(this.src, this.metadata, frames);
    this.onChange();

    let first: number;
    try {
      first = await this.#loadFirstPicture();
    } catch {
      if (!this.#isClosed) browserBoxes().alert(`Error downloading DICOM file. ${ADVICE}`);
      return;
    }
    if (this.#isClosed) return;
    try {
      await this.#viewport.setStack(this.imageIds, first);
      if (this.#isClosed) return;
      this.#viewport.render();
      this.#tools.setToolActive(ZoomTool.toolName, { bindings: [{ mouseButton: Wheel }, { numTouchPoints: 2 }] });
      this.choose("Pan");
    } catch {
      if (!this.#isClosed) browserBoxes().alert(`Unable to download DICOM file. ${ADVICE}`);
    }
  }

  /** An archive may begin with reports, such as that of a CT's dose. */
  async #loadFirstPicture(index = 0): Promise<number> {
    const imageId = this.imageIds[index] as string;
    try {
      await imageLoader.loadAndCacheImage(imageId);
      return index;
    } catch (error) {
      const next = index + 1;
      if (!isReport(imageId) || next === Math.min(this.imageIds.length, MAX_TRIED)) throw error;
      return this.#loadFirstPicture(next);
    }
  }

  /** Fetches the file, which then stays at hand for all its frames and for what it says of the patient. */
  async #countFrames(src: string): Promise<number> {
    const { dataSetCacheManager, getLoaderForScheme } = wadouri;
    try {
      const dataSet = await dataSetCacheManager.load(src, getLoaderForScheme("wadouri"), src);
      if (this.#isClosed) dataSetCacheManager.unload(src);
      return dataSet.intString(NUMBER_OF_FRAMES) || 1;
    } catch {
      return 1;
    }
  }

  /** The player skips what has not been loaded. */
  async #loadAll(): Promise<void> {
    for (const imageId of this.imageIds) {
      if (!this.playing || this.#isClosed) return;
      await imageLoader.loadAndCacheImage(imageId).catch(() => {});
    }
  }

  /**
   * The toolkit shows whatever follows an inverted picture as its negative, and without WebGL in the same window and
   * size. The slices of one series go on as they are.
   */
  #noteKind({ detail: { imageId, imageIdIndex } }: Types.EventTypes.StackNewImageEvent): void {
    const { rows, columns, photometricInterpretation } = metaData.get(IMAGE_PIXEL, imageId);
    const { seriesInstanceUID } = metaData.get(GENERAL_SERIES, imageId);
    const kind = [seriesInstanceUID, rows, columns, photometricInterpretation].join();
    const isOther = this.#kind !== "" && this.#kind !== kind;
    this.#kind = kind;
    this.#series = seriesInstanceUID;
    if (isOther) this.#viewport.setStack(this.imageIds, imageIdIndex);
  }

  /** Without WebGL, the toolkit draws each slice in the window of the one before, and says that it is in its own. */
  #setWindow(): void {
    const voiRange = this.#windows.get(this.#series) ?? this.#viewport.getProperties().voiRange;
    this.#viewport.setProperties({ voiRange }, true);
  }

  #readView(): void {
    const { voiRange } = this.#viewport.getProperties();
    const window = voiRange && utilities.windowLevel.toWindowLevel(voiRange.lower, voiRange.upper);
    const { rotation = 0 } = this.#viewport.getViewPresentation();
    this.view = { zoom: this.#pixelScale(), rotation, ww: window?.windowWidth ?? 0, wc: window?.windowCenter ?? 0 };
    this.onChange();
  }

  /** So many pixels of the screen show one of the picture; the toolkit calls 1 whatever fits into the room. */
  #pixelScale(): number {
    const shown: Types.IImageData | Types.CPUIImageData | undefined = this.#viewport.getImageData();
    // The window's size may change before there is a picture.
    if (!shown) return 1;
    const place = (column: number): Types.Point2 =>
      this.#viewport.worldToCanvas(utilities.transformIndexToWorld(shown.imageData, [column, 0, 0]));
    const [[left, top], [right, bottom]] = [place(0), place(1)];
    return Math.hypot(right - left, bottom - top);
  }

  #refit(): void {
    const { rotation } = this.#viewport.getViewPresentation();
    this.#engine.resize();
    // While a clip plays, the toolkit takes note of the new size alone.
    this.#viewport.resetCamera();
    this.#viewport.setViewPresentation({ rotation });
    this.#viewport.render();
  }

  #showProgress({ detail }: LoadEvent, progress = detail.percentComplete): void {
    if (progress === undefined || !this.src || !detail.url.startsWith(this.src)) return;
    this.progress = progress;
    this.onChange();
  }

  #reportFailure(event: CustomEvent<{ imageId: string }>): void {
    const { imageId } = event.detail;
    if (!this.imageIds.includes(imageId)) return;
    // Nobody has asked for it: the study is being opened, or a clip passes over it.
    if (isReport(imageId) && (this.tool === null || this.playing)) return;
    if (this.playing) this.play(false);
    this.#hideFormer();
    browserBoxes().alert(`Error loading DICOM file. ${ADVICE} ${JSON.stringify(event)}`);
  }

  /** Nobody is to take it for the frame that is missing. What lies under the pointer still answers. */
  #hideFormer(): void {
    if (this.#viewport.getCornerstoneImage()?.imageId !== this.imageIds[this.frame]) this.element.style.opacity = "0";
  }

  #listen(
    target: Pick<EventTarget, "addEventListener" | "removeEventListener">,
    type: string,
    listener: (event: Event) => void,
  ): void {
    target.addEventListener(type, listener);
    this.#stopListening.push(() => target.removeEventListener(type, listener));
  }
}

/** A file that has arrived, and has no picture. */
function isReport(imageId: string): boolean {
  const pixels = metaData.get(IMAGE_PIXEL, imageId);
  return pixels !== undefined && !pixels.rows;
}
