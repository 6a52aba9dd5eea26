import { Button } from "antd";
import { closeNotice, notify } from "../../actions/notify";
import classes from "./showActionNotice.module.css";

const SECONDS = 5;

type ActionNotice = {
  /** A later notice with the same key takes this one's place. */
  key: string;
  text: string;
  /** A font-awesome icon's name. */
  icon: string;
  label: string;
  onClick: () => void;
};

/** A brief notice with one thing to do about it; it goes once that is done. */
export async function showActionNotice({ key, text, icon, label, onClick }: ActionNotice): Promise<void> {
  const act = (): void => {
    closeNotice(key);
    onClick();
  };
  const content = (
    <div className={classes.notice}>
      {text}
      <Button danger type="primary" block icon={<i className={`fa ${icon}`} />} onClick={act}>
        {label}
      </Button>
    </div>
  );
  await notify("plain", content, { key, words: text, seconds: SECONDS });
}
