import { type FormEvent, type ReactElement, type ReactNode, useContext, useEffect, useRef } from "react";
import { onceFree } from "../../common/utils/pages/historyEntries";
import { classNames } from "../../common/utils/screen/styled";
import { handleFormValidation } from "../../common/utils/typing/handleFormValidation";
import classes from "./Page.module.css";
import { PatientOfLink } from "./patientOfLink";

type PageProps = {
  /** The one thing that this screen is about. */
  title: string;
  onBack?: () => void;
  /** What to press next: it stays at the lower edge, where the thumb is. */
  actions?: ReactNode;
  /** The screen is a form: runs once every field is in order. */
  onSubmit?: () => void;
  /** The title only counts: what the screen is about stands below it. */
  counting?: boolean;
  /** For what needs the room of a large screen. */
  wide?: boolean;
  children?: ReactNode;
};

/** One screen of the patient's page. Its heading is read out when it appears; one that follows needs a `key`. */
export function Page({ title, onBack, actions, onSubmit, counting, wide, children }: PageProps): ReactElement {
  const patient = useContext(PatientOfLink);
  const heading = useRef<HTMLHeadingElement>(null);
  useEffect(() => {
    document.title = `${title} - Vornalix`;
  }, [title]);
  // Not with each title: an answer can change how many questions there are, and keeps the focus.
  useEffect(() => heading.current?.focus({ preventScroll: true }), []);

  const submit = (event: FormEvent): void => {
    if (handleFormValidation(event)) onSubmit?.();
  };
  const content = (
    <>
      <div className={classes.content}>{children}</div>
      {actions && <div className={classes.actions}>{actions}</div>}
    </>
  );

  return (
    <main className={classNames(classes.page, wide && classes.wide)}>
      {onBack && (
        <button type="button" className={classes.back} onClick={() => onceFree(onBack)}>
          <span aria-hidden="true">‹</span> Back
        </button>
      )}
      <h1 ref={heading} tabIndex={-1} className={classNames(classes.title, counting && classes.counting)}>
        {title}
      </h1>
      {patient && <p className={classes.patient}>For {patient}</p>}
      {onSubmit ? (
        <form className={classes.form} onSubmit={submit}>
          {content}
        </form>
      ) : (
        content
      )}
    </main>
  );
}
