/*
 * Shows the tutorials for the roles of the user and opens the one that is clicked. The ending of
 * its file name decides how: a PDF goes to the browser outside the application, anything else into
 * `video`, whose value brings up the dialog. Closing sets it back to null. Somebody with both
 * roles sees both lists, the referrer's first; without either role no tiles appear.
 */
import { type ReactElement, useState } from "react";
import { Dialog } from "../../../../common/components/dialogs/Dialog";
import { DialogTitle } from "../../../../common/components/dialogs/DialogTitle";
import type { StoreProps } from "../../../../common/immutable-store";
import type { CommonState } from "../../../../common/reducers/CommonState";
import { openBrowser } from "../../../../common/utils/detectBroswer";
import { followLink } from "../../../../common/utils/pages/history";
import { S3_BASE } from "../../../../common/utils/server/settings";
import { NavigationBreadcrumb, type NaviItem } from "../NavigationBreadcrumb";
import classes from "./LearningZone.module.css";
import { Tutorial } from "./Tutorial";
import { type Audience, TUTORIALS, type TutorialRecord } from "./tutorials";

/**
 * The breadcrumb is nested, not a list: "Tutorials" is the child of "Home".
 */
const NAVI_ITEMS: NaviItem = {
  path: "Home",
  onClick: () => followLink("/"),
  child: { path: "Tutorials", onClick: () => followLink("/learningzone/tutorial") },
};

type Video = { title: string; url: string };

/** Guides to read and videos to watch, for what the user works as. */
export function LearningZone({ store }: StoreProps<Pick<CommonState, "user">>): ReactElement {
  const [video, setVideo] = useState<Video | null>(null);
  const user = store.get("user");

  function open({ label, file }: TutorialRecord): void {
    // Joined as they are, so the base has to end in a slash, and the file name must already be
    // written as it goes into an address.
    const url = S3_BASE + file;
    if (isGuide(file)) openBrowser(url, "_system");
    else setVideo({ title: label, url });
  }

  // The file serves as the key, so it may occur once in each list. Videos take the colour class
  // that bears the name of the audience, so a renamed audience needs its class renamed in the
  // stylesheet too; guides stay plain.
  const tilesFor = (audience: Audience): ReactElement[] =>
    TUTORIALS[audience].map((tutorial) => (
      <Tutorial
        key={tutorial.file}
        label={tutorial.label}
        icon={tutorial.icon}
        tint={isGuide(tutorial.file) ? undefined : classes[audience]}
        onClick={() => open(tutorial)}
      />
    ));

  return (
    <>
      <NavigationBreadcrumb spaced naviItems={NAVI_ITEMS} />
      <div className={classes.tiles}>
        {user.get("isDoctor") && tilesFor("referrer")}
        {user.get("isSpecialist") && tilesFor("specialist")}
      </div>
      {video && <VideoDialog {...video} onClose={() => setVideo(null)} />}
    </>
  );
}

/**
 * Compares the ending exactly: ".PDF" would be taken for a video.
 */
const isGuide = (file: string): boolean => file.endsWith(".pdf");

function VideoDialog({ title, url, onClose }: Video & { onClose: () => void }): ReactElement {
  // Lives as long as the dialog. The page removes the dialog on closing, so opening the same video
  // again starts from false and tries once more.
  const [isMissing, setMissing] = useState(false);
  // With a `source` inside, the browser reports a file that can't be loaded on that element and
  // not on the `video`, so the handler sits there.
  return (
    <Dialog size="lg" title={<DialogTitle onClose={onClose}>{title}</DialogTitle>} onDismiss={onClose}>
      {isMissing ? (
        <p role="alert">This video cannot be played at the moment. Please try again later.</p>
      ) : (
        // biome-ignore lint/a11y/useMediaCaption: the learning content has none
        <video className={classes.video} controls playsInline>
          <source src={url} type="video/mp4" onError={() => setMissing(true)} />
        </video>
      )}
    </Dialog>
  );
}
