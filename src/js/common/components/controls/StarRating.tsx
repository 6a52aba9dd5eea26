import { type KeyboardEvent, type MouseEvent, type ReactElement, type ReactNode, useState } from "react";
import { classNames } from "../../utils/screen/styled";
import classes from "./StarRating.module.css";

type RatingChoice = {
  rating: number;
  /** Its share of the whole, such as "60%". */
  position: string;
  caption?: ReactNode;
  name: string;
};

type StarRatingProps = {
  /** Of the form field that carries the value. */
  name: string;
  caption?: string;
  totalStars?: number;
  /** The value at first; afterwards the stars follow the clicks. A new `key` starts afresh. */
  rating?: number;
  onRatingClick?: (event: MouseEvent<HTMLElement>, choice: RatingChoice) => void;
  disabled?: boolean;
  /** A rating that was given can be changed. */
  editing?: boolean;
  /** Edge of one star in px. */
  size?: number;
  /** The unit of values. */
  step?: number;
};

const STEPS: Record<string, number> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };

/** A row of stars; a click on it sets the rating, and so do the arrow keys with Enter. */
export function StarRating({
  name,
  caption,
  totalStars = 5,
  rating = 0,
  onRatingClick,
  disabled = false,
  editing = false,
  size = 50,
  step = 1,
}: StarRatingProps): ReactElement {
  const [value, setValue] = useState(rating);
  const highest = totalStars || 5;
  const stars = Array.from({ length: totalStars }, (_, index) => index);

  const rate = (event: MouseEvent<HTMLElement>): void => {
    // When a row that was rated gives way, the second tap falls on the row that moved up.
    if (disabled || event.detail > 1) {
      event.preventDefault();
      event.stopPropagation();
      return;
    }
    // The keyboard clicks on a star, not at a point.
    const chosen = event.detail === 0 ? starOf(event.target) + 1 : valueAt(event, highest, step);
    setValue(chosen);
    onRatingClick?.(event, { rating: chosen, position: `${(chosen * 100) / highest}%`, caption, name });
  };

  const moveFocus = (event: KeyboardEvent): void => {
    const direction = STEPS[event.key];
    if (!direction) return;
    event.preventDefault();
    const next = event.currentTarget.children[starOf(event.target) + direction];
    if (next instanceof HTMLElement) next.focus();
  };

  const draw = (star: number): ReactElement => (
    <svg
      viewBox="0 0 64 64"
      width={size}
      height={size}
      className={classNames(classes.outline, star + step <= value && classes.filled)}
      aria-hidden="true"
    >
      <path d="m32 6 8 17 18 2.500-13 13 3 18.500-16-8.500L16 57l3-18.500-13-13L24 23z" />
    </svg>
  );
  const reachable = Math.max(0, Math.ceil(value) - 1);

  return (
    <span className={classes.rating}>
      {caption}
      {editing || !rating ? (
        <span
          role="radiogroup"
          aria-label={caption ?? "Rating"}
          aria-disabled={disabled}
          className={classes.strip}
          onClick={rate}
          onKeyDown={moveFocus}
        >
          {stars.map((star) => (
            // biome-ignore lint/a11y/useSemanticElements: an input would rate at every arrow key
            <button
              key={star}
              type="button"
              role="radio"
              aria-checked={star + 1 === value}
              aria-label={star ? `${star + 1} stars` : "1 star"}
              tabIndex={star === reachable && !disabled ? 0 : -1}
              className={classes.star}
            >
              {draw(star)}
            </button>
          ))}
        </span>
      ) : (
        <span role="img" aria-label={`${caption ?? "Rating"}: ${value} of ${totalStars}`} className={classes.strip}>
          {stars.map((star) => (
            <span key={star}>{draw(star)}</span>
          ))}
        </span>
      )}
      <input type="number" name={name} value={value} min={0} max={highest} readOnly hidden />
    </span>
  );
}

function starOf(target: EventTarget): number {
  const star = target as Element;
  return Array.from(star.parentElement?.children ?? []).indexOf(star);
}

function valueAt(event: MouseEvent<HTMLElement>, highest: number, step: number): number {
  const { left, width } = event.currentTarget.getBoundingClientRect();
  const value = Math.ceil((highest * (event.clientX - left)) / (width * step)) * step;
  const decimals = String(step).split(".")[1]?.length ?? 0;
  return Math.min(highest, Math.max(0, Number(value.toFixed(decimals))));
}
