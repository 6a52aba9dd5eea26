import { Drawer } from "antd";
import type { ReactElement, ReactNode } from "react";
import { LAYERS } from "../../styles/theme";
import { useFocusReturn } from "../../utils/screen/useFocusReturn";
import { MaterialIcon } from "../controls/MaterialIcon";
import classes from "./BottomDrawer.module.css";

type BottomDrawerProps = {
  /** What a screen reader calls it. */
  label: string;
  /** The list can't be seen, while what was chosen from it is under way. */
  hidden?: boolean;
  children: ReactNode;
};

/** A list that comes up from the window's lower edge over everything else. One of its items is the way out. */
export function BottomDrawer({ label, hidden = false, children }: BottomDrawerProps): ReactElement {
  useFocusReturn();
  return (
    <Drawer
      open
      placement="bottom"
      size="auto"
      closable={false}
      keyboard={false}
      mask={{ closable: false }}
      zIndex={LAYERS.topMost}
      aria-label={label}
      classNames={{ wrapper: classes.wrapper, section: classes.section, body: classes.body }}
      styles={{ section: { opacity: hidden ? 0 : 1 } }}
    >
      <ul className={classes.list}>{children}</ul>
    </Drawer>
  );
}

type BottomDrawerItemProps = {
  /** The name of a Material icon. */
  icon: string;
  onClick: () => void;
  children: ReactNode;
};

export function BottomDrawerItem({ icon, onClick, children }: BottomDrawerItemProps): ReactElement {
  return (
    <li>
      <button type="button" className={classes.item} onClick={onClick}>
        <MaterialIcon name={icon} />
        {children}
      </button>
    </li>
  );
}
