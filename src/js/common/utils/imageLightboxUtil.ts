/** The fitted picture. */
export const MIN_ZOOM_LEVEL = 0;
export const MAX_ZOOM_LEVEL = 300;
/** Each level enlarges the picture by this factor. */
export const ZOOM_RATIO = 1.007;
export const ZOOM_BUTTON_INCREMENT_SIZE = 20;

/** How far the wheel has to turn before something happens. */
export const WHEEL_MOVE_X_THRESHOLD = 200;
export const WHEEL_MOVE_Y_THRESHOLD = 1;

/** A swipe of so many pixels counts on every screen. */
export const MIN_SWIPE_DISTANCE = 200;

export const KEYS = { ESC: "Escape", LEFT_ARROW: "ArrowLeft", RIGHT_ARROW: "ArrowRight" } as const;

/** What the fingers, or the mouse, are doing with the picture. */
export const ACTION_NONE = 0;
export const ACTION_MOVE = 1;
export const ACTION_SWIPE = 2;
export const ACTION_PINCH = 3;

/** Who tells of them: browsers report one touch in up to three ways. */
export const SOURCE_ANY = 0;
export const SOURCE_MOUSE = 1;
export const SOURCE_TOUCH = 2;
export const SOURCE_POINTER = 3;

/** Whether a gesture may end outside of this page, in one that lets itself be listened to. */
export function isInSameOriginIframe(): boolean {
  try {
    return window.self !== window.top && Boolean(window.top?.document);
  } catch {
    return false;
  }
}
