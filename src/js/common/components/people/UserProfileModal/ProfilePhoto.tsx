/*
 * Draws the current photo with its buttons when `hasAvatar` is set, and otherwise an editor for
 * making one. Whether there is a photo is not remembered here: removal and upload both leave
 * through `onChange`, and the caller's next `user` decides which of the two is drawn.
 */
import { Button } from "antd";
import type { ReactElement } from "react";
import type { Id } from "../../../records/people/UserRecord";
import { path } from "../../../utils/server/path";
import { SERVER_ADDRESS } from "../../../utils/server/settings";
import type { Holding } from "../../../utils/store/holding";
import { AvatarEditor } from "../AvatarEditor";
import classes from "./ProfilePhoto.module.css";

/**
 * The size handed to the editor; a photo that is already there is drawn without it.
 */
const AVATAR_WIDTH = 300;
const AVATAR_HEIGHT = 300;

export type WithPhoto = Holding<{
  id?: Id | null;
  /** Changes with the photo. */
  version?: number | null;
  hasAvatar?: boolean | null;
}>;

type ProfilePhotoProps = {
  user: WithPhoto;
  /** Texts are empty: the photo is taken away. */
  onChange: (fields: { avatar: Blob | ""; originalAvatar?: "" }) => unknown;
  /** Without it the photo cannot be turned. */
  onRotate?: () => void;
};

/** The photo, or the way to one. */
export function ProfilePhoto({ user, onChange, onRotate }: ProfilePhotoProps): ReactElement {
  // Removal sends both fields as empty texts, an upload sends `avatar` alone.
  return (
    <div className={classes.container}>
      {user.get("hasAvatar") ? (
        <StaticAvatar user={user} onRemove={() => onChange({ originalAvatar: "", avatar: "" })} onRotate={onRotate} />
      ) : (
        <AvatarEditor
          label="Upload an image"
          width={AVATAR_WIDTH}
          height={AVATAR_HEIGHT}
          onDone={(avatar) => onChange({ avatar })}
        />
      )}
    </div>
  );
}

type StaticAvatarProps = { user: WithPhoto; onRemove: () => void; onRotate?: () => void };

function StaticAvatar({ user, onRemove, onRotate }: StaticAvatarProps): ReactElement {
  // `version` is part of the address, so a changed photo gets a new address and the browser does
  // not show the old one from its cache. A missing id or version leaves its part of the path
  // empty.
  return (
    <div className={classes.photo}>
      <img src={SERVER_ADDRESS + path`/user/photo/${user.get("id") ?? ""}/${user.get("version") ?? ""}`} alt="" />
      <Button
        shape="circle"
        title="Remove photo"
        icon={<i className="fa fa-times" aria-hidden="true" />}
        onClick={onRemove}
      />
      {onRotate && (
        <Button
          shape="circle"
          title="Turn photo"
          icon={<i className="fa fa-rotate-right" aria-hidden="true" />}
          onClick={onRotate}
        />
      )}
    </div>
  );
}
