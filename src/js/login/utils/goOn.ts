import { reloadPage, replacePage } from "../../common/utils/pages/openPage";

/**
 * From the sign-in page to the one that was asked for, in a browser. What a link names behind its "#", a patient for
 * example, no server sees: the browser has kept it on the way to this page. It goes on with the user, and as the other
 * page takes this one's place, nobody finds it by "Back".
 */
export function goOn(address: string): void {
  const target = address.includes("#") ? address : address + window.location.hash;
  // To its own address a browser goes without asking the server.
  if (new URL(target, window.location.href).href === window.location.href) reloadPage();
  else replacePage(target);
}
