import { Button } from "antd";
import type { ReactElement, ReactNode } from "react";
import { PopoverButton } from "../../../../common/components/controls/PopoverButton";
import classes from "./AnalyticsCases.module.css";

type DatasetMenuProps = {
  /** What the file may hold beside the cases. */
  children: ReactNode;
  onSend: () => void;
};

/** Orders all cases of the table, on every page, as a file that comes by e-mail. */
export function DatasetMenu({ children, onSend }: DatasetMenuProps): ReactElement {
  return (
    <PopoverButton
      type="link"
      placement="bottomRight"
      opensOnHover
      panel={(close) => {
        const send = (): void => {
          close();
          onSend();
        };
        return (
          <div className={classes.options}>
            {children}
            <Button type="primary" danger onClick={send}>
              Send
            </Button>
          </div>
        );
      }}
    >
      Download full dataset to Excel
    </PopoverButton>
  );
}
