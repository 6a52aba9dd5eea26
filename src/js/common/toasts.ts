import { message, notification } from "antd";
import "./toasts.css";

/** Below the header, whose buttons a notice may ask for. */
const TOAST_OFFSET = 100;

message.config({ top: TOAST_OFFSET });
notification.config({ top: TOAST_OFFSET });

/** The toolkit's brief messages and its notices. Fetched by whoever has the first thing to say. */
export { message, notification };
