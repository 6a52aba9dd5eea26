/*
 * Draws a user's picture with an optional caption, job title and manager mark, and wraps it in a
 * popover with name and title unless hideOverlay is set. DoctorAvatar passes its props down to
 * AvatarContainer, which picks the size, photo or icon, and button or plain box. The row handles
 * the click for the picture inside it, while the job title button keeps its own click from
 * reaching that row.
 */
import { Popover } from "antd";
import type { CSSProperties, MouseEvent, ReactElement, ReactNode } from "react";
import type { Id } from "../records/people/UserRecord";
import { classNames, styled } from "../utils/screen/styled";
import { path } from "../utils/server/path";
import { SERVER_ADDRESS } from "../utils/server/settings";
import type { Holding } from "../utils/store/holding";
import classes from "./DoctorAvatar.module.css";

export type AvatarUser = Holding<{
  id: Id;
  /** Changes with the photo. */
  version?: number;
  hasAvatar?: boolean | null;
  fullname?: string | null;
  /** The job title. */
  introduction?: string | null;
  isManager?: boolean | null;
}>;

type DoctorAvatarProps = {
  user?: AvatarUser | null;
  small?: boolean;
  middle?: boolean;
  large?: boolean;
  /**
   * Without a caption neither the job title nor the children appear, since both are drawn inside
   * it.
   */
  caption?: ReactNode;
  /** Under the caption. */
  showJobTitle?: boolean;
  /** With `onEdit`, the job title is a link. */
  editableJobTitle?: boolean;
  /**
   * Reaches the job title only when editableJobTitle is set as well; without showJobTitle there is
   * no title to press.
   */
  onEdit?: () => void;
  onClick?: (event: MouseEvent<HTMLElement>) => void;
  disabled?: boolean;
  /** Mark the user as a manager whatever the record says. */
  isServiceAdmin?: boolean;
  /** Never mark managers. */
  disabledFeature?: boolean;
  hideOverlay?: boolean;
  captionTextAlign?: CSSProperties["textAlign"];
  containerClassName?: string;
  avatarContainerClassName?: string;
  className?: string;
  captionClassName?: string;
  children?: ReactNode;
};

const AvatarOuterContainer = styled("div", classes.row, { clickable: classes.clickable, disabled: classes.disabled });
const Caption = styled("div", classes.caption, { small: classes.smallCaption });

/** A user's round picture, with what the list around it wants to say about the user. */
export function DoctorAvatar({ user, ...props }: DoctorAvatarProps): ReactElement | null {
  if (!user) return null;
  const avatar = (
    <div className={classNames(classes.hoverArea, props.containerClassName)}>
      <AvatarOuterContainer
        className={props.avatarContainerClassName}
        clickable={props.onClick !== undefined}
        disabled={props.disabled}
        onClick={props.onClick}
      >
        <AvatarContainer user={user} {...props} />
        {props.caption && (
          <Caption small={props.small} className={props.captionClassName} style={{ textAlign: props.captionTextAlign }}>
            {props.caption}
            {props.showJobTitle && (
              <JobTitle title={user.get("introduction")} onEdit={props.editableJobTitle ? props.onEdit : undefined} />
            )}
            {props.children}
          </Caption>
        )}
      </AvatarOuterContainer>
    </div>
  );
  if (props.hideOverlay) return avatar;

  const card = (
    <>
      <b>{user.get("fullname")}</b>
      <br />
      <small>{user.get("introduction")}</small>
    </>
  );
  return <Popover content={card}>{avatar}</Popover>;
}

type AvatarContainerProps = Omit<DoctorAvatarProps, "user"> & { user: AvatarUser };

/** The picture. The row around it takes the click; as a button it takes the keyboard's too. */
function AvatarContainer({ user, ...props }: AvatarContainerProps): ReactElement {
  // If several sizes are set, small wins over large and large over middle; with none, no size
  // class is added.
  const size = props.small ? classes.small : props.large ? classes.large : props.middle ? classes.middle : undefined;
  const className = classNames(classes.picture, size, props.className);
  const content = (
    <>
      {user.get("hasAvatar") ? (
        <img className={classes.photo} src={photoAddress(user)} alt="" />
      ) : (
        <i className="fa fa-user" aria-hidden="true" />
      )}
      {(props.isServiceAdmin || user.get("isManager")) && !props.disabledFeature && <ManagerIcon />}
    </>
  );
  // Names the button for screen readers, as the photo has an empty alt and the icon is hidden from
  // them.
  const name = user.get("fullname") ?? undefined;
  // The button has no onClick of its own: a press by mouse or keyboard fires a click that bubbles
  // to the row's handler. Adding the handler here as well would run it twice.
  if (props.onClick) {
    return (
      <button type="button" className={className} aria-label={name}>
        {content}
      </button>
    );
  }
  return <div className={className}>{content}</div>;
}

function photoAddress(user: AvatarUser): string {
  // The version is in the query so that a changed photo gets a new address and the browser does
  // not show its cached old one. Without a version the value stays empty.
  return `${SERVER_ADDRESS}${path`/user/${user.get("id")}/photo`}?version=${user.get("version") ?? ""}`;
}

function ManagerIcon(): ReactElement {
  return <i className={`fa fa-cog ${classes.manager}`} role="img" aria-label="Manager" title="Manager" />;
}

function JobTitle({ title, onEdit }: { title?: string | null; onEdit?: () => void }): ReactElement {
  // Plain text may be empty, but the button below falls back to "Job title" so that there is
  // something to press.
  if (!onEdit) return <span className={classes.jobTitle}>{title}</span>;
  const edit = (event: MouseEvent): void => {
    event.preventDefault();
    // Without this the click would go on to the row and run onClick as well as onEdit.
    event.stopPropagation();
    onEdit();
  };
  return (
    <button type="button" className={classes.jobTitle} title="Edit job title" onClick={edit}>
      {title || "Job title"}
    </button>
  );
}
