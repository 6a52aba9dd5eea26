import { openDemo } from "../../backend/openDemo";
import { builtPages } from "../../backend/pageSource";

const PORT = Number(process.env.PORT || 8198);

export const SERVER = `http://127.0.0.1:${PORT}`;

/** The demonstration, with the pages of this folder. */
export const servePages = (folder: string) => openDemo(builtPages(folder), PORT);
