import { type ReactElement, type ReactNode, useEffect, useRef } from "react";
import classes from "./FixedHeightScroller.module.css";

type FixedHeightScrollerProps = {
  /** In pixels; whatever is more than there is leads to the end. */
  scrollTop?: number;
  children: ReactNode;
};

/** Long content on half of the window. */
export function FixedHeightScroller({ scrollTop = 0, children }: FixedHeightScrollerProps): ReactElement {
  const area = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // In a dialog that is just opening, the content has its height only now.
    const timer = setTimeout(() => {
      if (area.current) area.current.scrollTop = Math.min(area.current.scrollHeight, scrollTop);
    });
    return () => clearTimeout(timer);
  }, [scrollTop]);
  return (
    <div className={classes.frame}>
      <div ref={area} className={classes.area}>
        {children}
      </div>
    </div>
  );
}
