/*
 * Sets up the imaging libraries once and hands out one shared rendering engine. The first call to
 * imagingEngine initialises core, tools and loader, registers the tools and keeps the engine in a
 * module variable; later calls return that engine at once.
 */
import { init as initCore, RenderingEngine } from "@cornerstonejs/core";
import { init as initLoader } from "@cornerstonejs/dicom-image-loader";
import {
  AngleTool,
  addTool,
  init as initTools,
  LengthTool,
  PanTool,
  StackScrollTool,
  WindowLevelTool,
  ZoomTool,
} from "@cornerstonejs/tools";
import { RotateTool } from "./RotateTool";

/** What a press on the picture can do. */
export const TOOLS = {
  Pan: PanTool,
  Wwwc: WindowLevelTool,
  Length: LengthTool,
  StackScroll: StackScrollTool,
  Angle: AngleTool,
  Rotate: RotateTool,
};

export type ToolName = keyof typeof TOOLS;

const MAX_WORKERS = 4;

let engine: RenderingEngine | undefined;

/** Draws all studies of the page; set up when the first one opens. */
export function imagingEngine(): RenderingEngine {
  if (engine) return engine;
  initCore({ rendering: { webGlContextCount: 1 }, debug: {} });
  initTools();
  initLoader({
    maxWebWorkers: MAX_WORKERS,
    strict: true,
    beforeSend: (request) => {
      // Lets cookies go along when the files lie on another origin.
      request.withCredentials = true;
      return {};
    },
  });
  // ZoomTool is registered too, though it is not in TOOLS and so is no ToolName.
  for (const tool of [ZoomTool, ...Object.values(TOOLS)]) addTool(tool);
  engine = new RenderingEngine("studies");
  return engine;
}
