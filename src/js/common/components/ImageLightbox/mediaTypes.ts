import type { CSSProperties, ReactElement, ReactNode, SyntheticEvent } from "react";
import type { ImageMetadata } from "../../records/files/ImageEditing";
import type { TriagehubEntry } from "../TriagehubMap";
import type { SourceName } from "./usePictures";

/** What the viewer is told of the file on show, besides its picture. */
export type FileProps = {
  /** The file's media type: it chooses how the file is shown. */
  contentType?: string;
  /** The content itself, for a player or a study. None while it is withheld. */
  streamingSrc?: string;
  /** Answers with the token for one download. None: nothing in the viewer downloads. */
  downloadSrc?: string;
  /** How a patient who has no account proves who they are. */
  code?: string;
  dateOfBirth?: string;
  metadata?: ImageMetadata | null;
  imageTitle?: string;
  /** With the date of birth as DD/MM/YYYY. */
  patient?: { fullName?: string; dateOfBirth?: string | null };
  /** Covered until somebody asks to see it. */
  sensitiveFlag?: boolean;
  /** It shows who the patient is. The viewer doesn't tell yet. */
  hasPid?: boolean;
  /** The areas of a pathway's map that can be chosen. */
  triagehubs?: TriagehubEntry[];
  onSelect?: (entry: TriagehubEntry) => void;
};

/** What can be done with the file: a control shows when its callback is there. */
export type FileControls = {
  onMakeImageSensitive?: () => void;
  onEmail?: () => void;
  onDelete?: () => void;
  onViewQuestionnaire?: (id: string) => void;
  toolbarButtons?: (ReactElement | null | undefined | false)[];
  /** For looking only. */
  disabledFeatures?: boolean;
};

export type ViewerEvent = Event | SyntheticEvent;

/** How the viewer looks and moves. */
type FrameProps = {
  mainSrc: string;
  nextSrc?: string;
  prevSrc?: string;
  /** Small pictures that stand in until the full ones have come. */
  mainSrcThumbnail?: string;
  nextSrcThumbnail?: string;
  prevSrcThumbnail?: string;
  /** The viewer ends when its mounter takes it away. */
  onCloseRequest: (event: ViewerEvent) => void;
  /** The mounter brings the other file, or doesn't. */
  onMoveNextRequest?: (event: ViewerEvent) => void;
  onMovePrevRequest?: (event: ViewerEvent) => void;
  onImageLoadError?: (address: string, source: SourceName, event: Event | string) => void;
  onAfterOpen?: () => void;
  /** Milliseconds, as all times here. */
  animationDuration?: number;
  animationDisabled?: boolean;
  /** Keys are for those in a hurry; they get no animation unless they are to. */
  animationOnKeyInput?: boolean;
  /** The shortest time between two key presses that count. */
  keyRepeatLimit?: number;
  /** What releasing a key takes off that time. */
  keyRepeatKeyupBonus?: number;
  /** Pixels that stay free on each side of a fitted picture. */
  imagePadding?: number;
  clickOutsideToClose?: boolean;
  enableZoom?: boolean;
  /** Pictures can be looked at and not taken. */
  discourageDownloads?: boolean;
  wrapperClassName?: string;
  modalStyle?: { overlay?: CSSProperties; content?: CSSProperties };
  nextLabel?: string;
  prevLabel?: string;
  zoomInLabel?: string;
  zoomOutLabel?: string;
  closeLabel?: string;
  imageCaption?: ReactNode;
};

export type ImageLightboxProps = FrameProps & FileProps & FileControls;
