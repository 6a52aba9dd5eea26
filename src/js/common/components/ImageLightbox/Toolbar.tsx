/*
 * Draws the viewer's toolbar: the title on the left, a brightness slider when there is a value for
 * it, and on the right the file's own buttons before those passed as children. The file's
 * callbacks, addresses and content type decide which of its buttons appear. No state is held here;
 * clicks leave through callbacks, and what needs a confirmation leaves through `onAsk`.
 */
import { Slider } from "antd";
import { Children, type ReactElement, type ReactNode } from "react";
import { MaterialIcon } from "../controls/MaterialIcon";
import { downloadLoop } from "./downloadLoop";
import type { Question } from "./FileQuestion";
import { FileTitle } from "./FileTitle";
import type { FileControls, FileProps } from "./mediaTypes";
import classes from "./Toolbar.module.css";
import { SwitchSensitiveButton, ToolbarButton } from "./ToolbarButton";

type ToolbarProps = {
  file: FileProps & FileControls & { mainSrc: string };
  /** What has to be confirmed first is asked outside of the viewer, which would hear the keys. */
  onAsk: (question: Question) => void;
  /** None while it can't be changed. */
  brightness?: number;
  onSwitchBrightness: () => void;
  /**
   * Gets a percentage when a change is complete, not at each step of the drag.
   */
  onBrightness: (brightness: number) => void;
  /** The viewer's own buttons; only the last of them stays when there is nothing to do but look. */
  children: ReactNode;
};

export function Toolbar(props: ToolbarProps): ReactElement {
  const { file, onAsk, brightness, onSwitchBrightness, onBrightness, children } = props;
  // The brightness is compared with undefined because 0 is a value too, and has to keep its
  // slider.
  return (
    <div className={`ril-toolbar ${classes.toolbar}`}>
      <ul className={`ril-toolbar-left ${classes.toolbarSide} ${classes.toolbarLeftSide}`}>
        <FileTitle {...file} />
      </ul>
      {brightness !== undefined && <BrightnessSlider key={file.mainSrc} start={brightness} onChange={onBrightness} />}
      <ul className={`ril-toolbar-right ${classes.toolbarSide} ${classes.toolbarRightSide}`}>
        {!file.disabledFeatures && <FileButtons file={file} onAsk={onAsk} onSwitchBrightness={onSwitchBrightness} />}
        <Items>{children}</Items>
      </ul>
    </div>
  );
}

/** One list entry for each button that is there. */
function Items({ children }: { children: ReactNode }): ReactNode {
  // A condition that came out false arrives as null and leaves no empty entry. An array among the
  // children is flattened, so each button in it gets its own entry; a fragment would count as one.
  return Children.map(
    children,
    (item) => item && <li className={`ril-toolbar__item ${classes.toolbarItem}`}>{item}</li>,
  );
}

type FileButtonsProps = Pick<ToolbarProps, "file" | "onAsk" | "onSwitchBrightness">;

function FileButtons({ file, onAsk, onSwitchBrightness }: FileButtonsProps): ReactElement {
  const { contentType = "", metadata, downloadSrc, code, dateOfBirth, sensitiveFlag } = file;
  const { onViewQuestionnaire, onEmail, onDelete, onMakeImageSensitive, toolbarButtons } = file;
  const questionnaireId = metadata?.["Vornalix/QuestionnaireId"];
  // Without a content type both of these are false: the file then has no sensitive or brightness
  // button, and its download starts unasked.
  const isPicture = contentType.includes("image/");
  const isVisual = isPicture || contentType.includes("video/");

  // An "image/png" raises the question first, and the download is left to whoever answers it; a
  // "video/mp4" or a PDF goes straight to the loop.
  function download(): void {
    if (isPicture) onAsk("download");
    else downloadLoop(downloadSrc, { code, dateOfBirth });
  }
  return (
    <Items>
      {onViewQuestionnaire && questionnaireId ? (
        <ToolbarButton
          icon="description"
          title="View questionnaire"
          onClick={() => onViewQuestionnaire(String(questionnaireId))}
        />
      ) : null}
      {downloadSrc && <ToolbarButton icon="file_download" title="Download this file" onClick={download} />}
      {onEmail && <ToolbarButton icon="send" title="E-mail this file" onClick={onEmail} />}
      {onMakeImageSensitive && isVisual && (
        <SwitchSensitiveButton disabled={sensitiveFlag} onClick={() => onAsk("sensitive")} />
      )}
      {onDelete && <ToolbarButton icon="delete" title="Delete this file" onClick={onDelete} />}
      {isVisual && <ToolbarButton icon="brightness_6" title="Brightness" onClick={onSwitchBrightness} />}
      {toolbarButtons}
    </Items>
  );
}

/**
 * In percent, as the tooltip writes it; the lower end is the slider's default of 0.
 */
const MAX_BRIGHTNESS = 500;

type BrightnessSliderProps = { start: number; onChange: (brightness: number) => void };

/**
 * The slider keeps its own position and reads `start` only when it mounts. That is why the toolbar
 * keys it by `mainSrc`: another file gets a new slider instead of the handle position of the last
 * one.
 */
function BrightnessSlider({ start, onChange }: BrightnessSliderProps): ReactElement {
  return (
    <div className={classes.brightness}>
      <MaterialIcon name="brightness_low" />
      <Slider
        className={classes.slider}
        defaultValue={start}
        max={MAX_BRIGHTNESS}
        styles={{ rail: { background: "rgb(255 255 255 / 40%)" }, track: { background: "#fff" } }}
        tooltip={{ formatter: (value) => `${value}%`, placement: "bottom" }}
        ariaLabelForHandle="Brightness"
        onChangeComplete={onChange}
      />
      <MaterialIcon name="brightness_high" />
    </div>
  );
}
