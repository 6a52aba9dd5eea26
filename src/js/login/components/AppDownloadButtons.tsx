/*
 * Renders a badge link for each store in a small table and hands a click to openBrowser instead of
 * letting the page follow the link.
 */
import type { MouseEvent, ReactElement } from "react";
import { openBrowser } from "../../common/utils/detectBroswer";
import { ANDROID_STORE_ADDRESS, IOS_STORE_ADDRESS } from "../../common/utils/server/settings";
import classes from "./AppDownloadButtons.module.css";

/**
 * The name completes the link's title, the label is the visible text, and the icon completes a
 * class: "apple" gives "fa-apple".
 */
const STORES = [
  { name: "Apple App Store", label: "App Store", icon: "apple", address: IOS_STORE_ADDRESS },
  { name: "Google Play Store", label: "Google Play", icon: "android", address: ANDROID_STORE_ADDRESS },
];

function openStore(event: MouseEvent<HTMLAnchorElement>): void {
  event.preventDefault();
  // The current target is the link itself, even if the click landed on the icon or text inside it.
  openBrowser(event.currentTarget.href, "_system");
}

/** The phone application's pages in the stores. */
export function AppDownloadButtons(): ReactElement {
  return (
    <div className={classes.badges}>
      {STORES.map(({ name, label, icon, address }) => (
        <a
          key={name}
          className={classes.badge}
          href={address}
          title={`Download Vornalix app from ${name}`}
          onClick={openStore}
        >
          <i className={`fa fa-${icon}`} aria-hidden="true" />
          <span>
            <small>Download from</small>
            {label}
          </span>
        </a>
      ))}
    </div>
  );
}
