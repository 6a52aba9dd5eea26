import type { ReactElement, ReactNode } from "react";
import type { TransportOptionRecord } from "../../../records/patients/TransportOption";
import { classNames } from "../../../utils/screen/styled";
import type { Persistent } from "../../../utils/store/persistent";
import classes from "./TransportOption.module.css";

/** The list that holds the tiles. */
export function TransportList({ borderless, children }: { borderless?: boolean; children: ReactNode }): ReactElement {
  return <ul className={classNames(classes.list, !borderless && classes.framed)}>{children}</ul>;
}

type TransportOptionProps = {
  thumbnail: string | undefined;
  headline: string | undefined;
  title: string;
  description: string;
  /** Six hexadecimal digits, as in `textColor`. */
  backgroundColor: string;
  textColor: string;
  /** Only drawn so: it can still be pressed. */
  disabled?: boolean;
  /** Whether a press has opened what stands below it. */
  expanded?: boolean;
  onClick?: () => void;
  /** Presses in here are none of the tile's own. */
  children?: ReactNode;
};

/** A way to bring a patient to a clinic, as the managers of a commissioning group and the referrers see it. */
export function TransportOption(props: TransportOptionProps): ReactElement {
  const { thumbnail, headline, title, description, disabled, expanded, onClick, children } = props;
  const colours = { backgroundColor: `#${props.backgroundColor}`, color: `#${props.textColor}` };
  return (
    <li className={classNames(classes.tile, disabled && classes.disabled)} style={disabled ? undefined : colours}>
      <button
        type="button"
        className={classes.option}
        disabled={!onClick}
        aria-expanded={onClick && expanded}
        onClick={onClick}
      >
        <TransportThumbnail src={thumbnail} />
        <span className={classes.headline}>{headline}</span>
        <span className={classes.texts}>
          <b>{title}</b>
          <span>{description}</span>
        </span>
      </button>
      {children}
    </li>
  );
}

/** The tile's own properties, as the option holds them. */
export const tileOf = (option: Persistent<TransportOptionRecord>) => ({
  thumbnail: option.get("thumbnail"),
  headline: option.get("headline"),
  title: option.get("name"),
  description: option.get("description"),
  backgroundColor: option.get("color"),
  textColor: option.get("textColor"),
});

export function TransportThumbnail({ src }: { src: string | undefined }): ReactElement {
  return <img className={classes.thumbnail} src={src || undefined} alt="" />;
}
