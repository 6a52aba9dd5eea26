import { facility } from "./facility";

/** The numbers are the camera service's own. */
type PictureOptions = {
  quality: number;
  /** 1: the address of a file. */
  destinationType: 1;
  /** 0: the device's library, 1: the camera. */
  sourceType: 0 | 1;
  saveToPhotoAlbum: boolean;
  correctOrientation: boolean;
  /** 2: pictures and videos. */
  mediaType: 2;
  /** 0: JPEG. */
  encodingType: 0;
};

type TranscodingOptions = {
  fileUri: string;
  outputFileName: string;
  outputFileType: "mpeg4";
  optimizeForNetworkUse: boolean;
  saveToLibrary: boolean;
  maintainAspectRatio: boolean;
  width: number;
  progress: (done: number) => void;
};

export type VideoInfo = { width: number; height: number; size: number };

export type LocalFile = { open(): Promise<Blob>; remove(): Promise<void> };

/** What recording and file access reject with. */
export type DeviceError = { code?: number };

/** The phone's camera, photo library and video recorder, and the files that they leave behind. */
export type Camera = {
  /** Whether all of them are granted; on systems that don't ask they are. */
  askPermissions(names: string[]): Promise<boolean>;
  /** Gives the file's address. */
  getPicture(options: PictureOptions): Promise<string | null>;
  /** The application's own camera, on the phones that have it. */
  takePicture?(options: PictureOptions): Promise<string | null>;
  /** `duration` in seconds. */
  recordVideo(limits: { limit: number; duration: number }): Promise<{ fullPath: string }[]>;
  getVideoInfo(fileUri: string): Promise<VideoInfo>;
  /** Gives the new file's path. */
  transcodeVideo(options: TranscodingOptions): Promise<string>;
  resolveFile(address: string): Promise<LocalFile>;
};

export const camera = facility("camera", null);
