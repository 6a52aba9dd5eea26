/*
 * Draws the viewer over the page: the current file with its neighbours waiting on either side, and
 * the buttons, toolbar and questions around them. The mounter owns which file is open; this
 * component asks for a move through its handlers and slides when the addresses change. Hooks keep
 * the zoom, gestures, keys, sizes and animations, and their requests meet in `requestMove` and
 * `requestClose`, which hold back while something is running. Zoom and brightness belong to one
 * file and are reset with each move.
 */
import { type CSSProperties, type MouseEvent, type ReactElement, useEffect, useState } from "react";
import { clearDownloadNotice } from "../../utils/files/offerDownload";
import { MAX_ZOOM_LEVEL, MIN_ZOOM_LEVEL, ZOOM_BUTTON_INCREMENT_SIZE } from "../../utils/imageLightboxUtil";
import { classNames } from "../../utils/screen/styled";
import { FileQuestion, type Question } from "./FileQuestion";
import { getFitSizes, getTransform, getZoomMultiplier } from "./geometry";
import classes from "./ImageLightbox.module.css";
import { LightboxLayer } from "./LightboxLayer";
import type { ImageLightboxProps, ViewerEvent } from "./mediaTypes";
import { NavButton } from "./NavButton";
import { SensitiveCover } from "./SensitiveCover";
import { Slot, type SlotPicture } from "./Slot";
import { Toolbar } from "./Toolbar";
import { ToolbarButton } from "./ToolbarButton";
import { useAnimation } from "./useAnimation";
import { useBox } from "./useBox";
import { useClosing } from "./useClosing";
import { useKeys } from "./useKeys";
import { usePictures } from "./usePictures";
import { usePointing } from "./usePointing";
import { type Step, useSequence } from "./useSequence";
import { useZoom } from "./useZoom";

/**
 * This value stands for an unchanged picture: while it is set, no brightness filter is applied.
 */
const PLAIN_BRIGHTNESS = 100;

/** A gesture may end beside the picture, where a click would close the viewer. */
const CLICK_GUARD = 100;

export function ImageLightbox(props: ImageLightboxProps): ReactElement {
  const { mainSrc, nextSrc, prevSrc, mainSrcThumbnail, nextSrcThumbnail, prevSrcThumbnail } = props;
  const { animationDuration = 300, animationDisabled = false, animationOnKeyInput = false } = props;
  const { imagePadding = 10, clickOutsideToClose = true, enableZoom = true, discourageDownloads = false } = props;
  const { contentType = "", imageCaption } = props;

  // The element is kept as state rather than in a ref, so that setting it renders again and the
  // hook for gestures and the focus effect receive it.
  const [outer, setOuter] = useState<HTMLElement | null>(null);
  const [brightness, setBrightness] = useState(PLAIN_BRIGHTNESS);
  const [enteringBrightness, setEnteringBrightness] = useState(false);
  // Files are remembered by address, so one that was uncovered stays so when the reader comes back
  // to it, until the viewer is unmounted.
  const [displayedSensitivePic, setDisplayedSensitivePic] = useState<string[]>([]);
  const [question, setQuestion] = useState<Question | null>(null);

  const box = useBox();
  const [shouldAnimate, animate] = useAnimation(animationDuration);
  const { isClosing, fade } = useClosing(animationDuration, props.onCloseRequest);
  // Sliding, snapping back and fading out all count, and a move is refused during each of them.
  const isAnimating = shouldAnimate || isClosing;

  const sources = { mainSrc, mainSrcThumbnail, nextSrc, nextSrcThumbnail, prevSrc, prevSrcThumbnail };
  const sizeOf = usePictures(sources, props.onImageLoadError);
  // `pictureOf` is called here, above its own declaration, so `box` and `sizeOf` have to be set
  // before this point.
  const zoom = useZoom({
    picture: pictureOf(mainSrc, mainSrcThumbnail)?.fitted,
    box,
    enableZoom,
    onSnapBack: animate,
  });
  // The view is reset even when no move is given, but only a move that was asked for with
  // animation starts a transition.
  const { keyCounter, request } = useSequence(sources, (move) => {
    resetView();
    if (move?.isAnimated) animate();
  });
  // The hook hands back the time at which the last gesture ended, which `closeIfClickInner`
  // compares with the time of a click.
  const gestureEndedAt = usePointing(outer, { zoom, width: box.width, isAnimating, onMove: requestMove });
  const keys = useKeys({
    repeatLimit: props.keyRepeatLimit ?? 180,
    keyupBonus: props.keyRepeatKeyupBonus ?? 40,
    isAnimating,
    onClose: requestClose,
    onMove: requestMove,
  });
  // What was said of the former file's download.
  // biome-ignore lint/correctness/useExhaustiveDependencies: it goes with every change of the file
  useEffect(() => {
    clearDownloadNotice();
  }, [mainSrc]);

  // Until the size of the full picture is known, its thumbnail is used if that one has been
  // measured. With neither there is nothing to draw yet, and the result is undefined. The last
  // argument of `getFitSizes` is true when the thumbnail stands in.
  function pictureOf(src?: string, thumbnail?: string): SlotPicture | undefined {
    const shown = sizeOf(src) ? src : thumbnail;
    const natural = sizeOf(shown);
    if (!shown || !natural) return undefined;
    return { src: shown, natural, fitted: getFitSizes(natural, box, imagePadding, shown !== src) };
  }

  function resetView(): void {
    zoom.reset();
    setBrightness(PLAIN_BRIGHTNESS);
  }

  // Keys are answered without animation unless `animationOnKeyInput` is set. With the defaults,
  // Escape therefore closes at once, while a click fades the viewer out.
  function isAnimated({ type }: ViewerEvent): boolean {
    return !animationDisabled && (type !== "keydown" || animationOnKeyInput);
  }

  function requestMove(step: Step, event: ViewerEvent): void {
    const isThere = step === 1 ? nextSrc : prevSrc;
    // A missing neighbour ends the request here, so the mounter's handler isn't called for a file
    // that doesn't exist.
    if (isAnimating || !isThere) return;
    resetView();
    // The step is noted before the mounter is told, as its handler may change the addresses.
    request({ step, isAnimated: isAnimated(event) });
    if (step === 1) props.onMoveNextRequest?.(event);
    else props.onMovePrevRequest?.(event);
  }

  function requestClose(event: ViewerEvent): void {
    // A second request during the fade would otherwise start the closing again.
    if (isClosing) return;
    if (isAnimated(event)) fade(event);
    else props.onCloseRequest(event);
  }

  function closeIfClickInner(event: MouseEvent): void {
    // A click that bubbles up from a picture has another target, so only the bare area around it
    // counts.
    const isBeside = event.target === event.currentTarget;
    // The second half of the double click that opened the viewer lands here, too.
    const isMeant = event.detail <= 1 && event.timeStamp - gestureEndedAt.current > CLICK_GUARD;
    if (clickOutsideToClose && isBeside && isMeant) requestClose(event);
  }

  function handleImageDoubleClick({ clientX: x, clientY: y }: MouseEvent): void {
    // Once enlarged by any amount, taking off the whole maximum leads back to the fitted size.
    // Otherwise one button's step is added about the pointer.
    zoom.zoomBy(zoom.isZoomed ? -MAX_ZOOM_LEVEL : ZOOM_BUTTON_INCREMENT_SIZE, { x, y });
  }

  // The brightness goes back to plain both when the control is opened and when it is put away.
  function switchBrightness(): void {
    setEnteringBrightness(!enteringBrightness);
    setBrightness(PLAIN_BRIGHTNESS);
  }

  const { offsetX, offsetY, zoomLevel } = zoom.view;
  // Both are needed for a cover: the file is flagged, and its address isn't among those already
  // shown.
  const isCovered = Boolean(props.sensitiveFlag) && !displayedSensitivePic.includes(mainSrc);
  // A button that goes when it is pressed takes the focus with it, and the keys.
  // biome-ignore lint/correctness/useExhaustiveDependencies: these make buttons come and go
  useEffect(() => {
    // The focus is taken only when nothing else has it, so a field or an open question keeps its
    // own.
    if (document.activeElement === document.body) outer?.focus();
  }, [outer, mainSrc, isCovered]);

  const isVideo = contentType.includes("video/");
  // An unknown content type is an empty text here and gets no zoom buttons.
  const hasZoomButtons = enableZoom && contentType.startsWith("image/") && !props.disabledFeatures;

  // A filter of 100% would change nothing and is left out. On a covered file the blur takes the
  // place of the brightness.
  const light = brightness === PLAIN_BRIGHTNESS ? undefined : `brightness(${brightness}%)`;
  // The transition lasts only while an animation runs; dragging and zooming otherwise follow the
  // pointer without delay.
  const style: CSSProperties = {
    transitionDuration: shouldAnimate ? `${animationDuration}ms` : undefined,
    cursor: zoom.isZoomed ? "move" : undefined,
    filter: isCovered ? "blur(35px)" : light,
  };
  // The place is part of each key. With a counter of 5 the next file has place 6, and keeps its
  // key when the counter becomes 6 and it is the current one. It also tells the neighbours apart
  // when there are only two files, as both then have the same address but places 6 and 4.
  const slots = [
    { name: "next", place: keyCounter + 1, src: nextSrc, thumbnail: nextSrcThumbnail, at: { x: box.width } },
    {
      name: "current",
      place: keyCounter,
      src: mainSrc,
      thumbnail: mainSrcThumbnail,
      at: { x: -offsetX, y: -offsetY, zoom: getZoomMultiplier(zoomLevel) },
    },
    { name: "prev", place: keyCounter - 1, src: prevSrc, thumbnail: prevSrcThumbnail, at: { x: -box.width } },
  ] as const;

  // The question is drawn beside the layer, not inside the outer element with its key handlers.
  return (
    <>
      <LightboxLayer
        modalStyle={props.modalStyle}
        onDismiss={clickOutsideToClose ? requestClose : undefined}
        onAfterOpen={() => {
          // The viewer takes the focus first, so a mounter's own handler can still move it
          // elsewhere.
          outer?.focus();
          props.onAfterOpen?.();
        }}
      >
        <div
          ref={setOuter}
          tabIndex={-1}
          className={classNames(
            "ril-outer",
            classes.outer,
            !animationDisabled && classes.outerAnimating,
            isClosing && `ril-closing ${classes.outerClosing}`,
            props.wrapperClassName,
          )}
          style={{
            animationDuration: `${animationDuration}ms`,
            transition: `opacity ${animationDuration}ms`,
            cursor: props.downloadSrc && "pointer",
          }}
          {...keys}
        >
          {/* biome-ignore lint/a11y/noStaticElementInteractions: Escape and the close button do the same */}
          {/* biome-ignore lint/a11y/useKeyWithClickEvents: as above */}
          <div className={`ril-inner ${classes.inner}`} onClick={closeIfClickInner}>
            {/* No player, and no sound, before somebody has asked for it. */}
            {!(isCovered && isVideo) &&
              slots.map(
                ({ name, place, src, thumbnail, at }) =>
                  src && (
                    <Slot
                      // What moves into the window stays the same element, and slides.
                      key={`${src}i${place}`}
                      name={name}
                      picture={pictureOf(src, thumbnail)}
                      style={{ ...style, transform: getTransform(at) }}
                      file={name === "current" && !isCovered ? props : undefined}
                      title={props.imageTitle}
                      discourageDownloads={discourageDownloads}
                      onDoubleClick={handleImageDoubleClick}
                    />
                  ),
              )}
          </div>
          {isCovered && (
            <SensitiveCover
              isVideo={isVideo}
              onShow={() => setDisplayedSensitivePic([...displayedSensitivePic, mainSrc])}
            />
          )}
          {prevSrc && prevSrc !== mainSrc && (
            <NavButton
              side="prev"
              label={props.prevLabel ?? "Previous image"}
              onClick={(event) => requestMove(-1, event)}
            />
          )}
          {nextSrc && nextSrc !== mainSrc && (
            <NavButton side="next" label={props.nextLabel ?? "Next image"} onClick={(event) => requestMove(1, event)} />
          )}
          <Toolbar
            file={props}
            onAsk={setQuestion}
            brightness={enteringBrightness ? brightness : undefined}
            onSwitchBrightness={switchBrightness}
            onBrightness={setBrightness}
          >
            {hasZoomButtons && (
              <ToolbarButton
                icon="zoom_in"
                title={props.zoomInLabel ?? "Zoom in"}
                aria-disabled={zoomLevel === MAX_ZOOM_LEVEL}
                onClick={() => isAnimating || zoom.zoomBy(ZOOM_BUTTON_INCREMENT_SIZE)}
              />
            )}
            {hasZoomButtons && (
              <ToolbarButton
                icon="zoom_out"
                title={props.zoomOutLabel ?? "Zoom out"}
                aria-disabled={zoomLevel === MIN_ZOOM_LEVEL}
                onClick={() => isAnimating || zoom.zoomBy(-ZOOM_BUTTON_INCREMENT_SIZE)}
              />
            )}
            <ToolbarButton
              icon="close"
              title={props.closeLabel ?? "Close lightbox"}
              onClick={(event) => isAnimating || requestClose(event)}
            />
          </Toolbar>
          {imageCaption && (
            <div className={`ril-caption ${classes.caption}`}>
              <div className={`ril-caption-content ${classes.captionContent}`}>{imageCaption}</div>
            </div>
          )}
        </div>
      </LightboxLayer>
      {question && <FileQuestion question={question} file={props} onAnswered={() => setQuestion(null)} />}
    </>
  );
}
