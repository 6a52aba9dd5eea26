import { detectBroswer } from "../../utils/detectBroswer";

/**
 * For fields about others: the browser would write its user's own address into their records. It leaves out what it has no
 * word for, and remembers nothing that was typed under such a name. Firefox does, and offers it in all fields: it listens
 * to "off".
 */
export const NO_OFFERS = detectBroswer() === "Firefox" ? "off" : "none";
