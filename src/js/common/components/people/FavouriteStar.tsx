import { Button } from "antd";
import { type ReactElement, useEffect, useRef, useState } from "react";
import { NOT_COMPLETED } from "../../actions/attempt";
import { notify } from "../../actions/notify";
import type { FavouriteMark } from "../../records/people/FavouriteMark";
import type { Id } from "../../records/people/UserRecord";
import { firstClick } from "../../utils/screen/firstClick";
import { classNames } from "../../utils/screen/styled";
import { useIsShown } from "../../utils/screen/useIsShown";
import classes from "./FavouriteStar.module.css";

type FavouriteStarProps = {
  id: Id;
  name?: string;
  /** At first. Without it `onAsk` tells. */
  isFavourite?: boolean;
  onAsk?: (id: Id) => Promise<FavouriteMark>;
  /** Takes what the specialist was until now, and rejects when that stays so. */
  onChange: (id: Id, wasFavourite: boolean) => Promise<unknown>;
};

/** Whether a specialist is one of the user's favourites. It belongs to one specialist. */
export function FavouriteStar({ id, name, isFavourite, onAsk, onChange }: FavouriteStarProps): ReactElement {
  const [isMarked, setMarked] = useState(isFavourite);
  const isBusy = useRef(false);
  const isShown = useIsShown();

  // biome-ignore lint/correctness/useExhaustiveDependencies: asked once; afterwards the star follows its changes
  useEffect(() => {
    if (isMarked === undefined) onAsk?.(id).then((mark) => isShown() && setMarked(mark.isFavourite));
  }, []);

  async function change(): Promise<void> {
    if (isMarked === undefined || isBusy.current) return;
    isBusy.current = true;
    try {
      await onChange(id, isMarked);
      setMarked(!isMarked);
    } catch {
      await notify("error", NOT_COMPLETED);
    } finally {
      isBusy.current = false;
    }
  }

  return (
    <Button
      type="text"
      size="small"
      className={classes.star}
      aria-label={name && `Favourite: ${name}`}
      aria-pressed={isMarked ?? false}
      aria-disabled={isMarked === undefined}
      icon={<i className={classNames("fa", isMarked ? `fa-star ${classes.marked}` : "fa-star-o")} aria-hidden="true" />}
      onClick={firstClick(change)}
    >
      Favourite
    </Button>
  );
}
