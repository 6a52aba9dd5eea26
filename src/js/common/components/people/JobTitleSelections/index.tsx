/*
 * Asks for a job title and, for titles that require it, the regulator and registration number. The
 * three values live in this component's state, and each handler updates its own part and then
 * reports the full set. Choosing a title is the step that affects the others: it clears the
 * regulator and decides whether the two further fields appear.
 */
import { Select } from "antd";
import { type ReactElement, useState } from "react";
import { classNames } from "../../../utils/screen/styled";
import { getJobTitles, getJobTitleValue, requireRegulators } from "../../../utils/texts/jobTitles";
import { SEARCHED_BY_LABEL } from "../../../utils/texts/searchText";
import { RequiredMirror } from "../../controls/FormField/RequiredMirror";
import classes from "./JobTitleSelections.module.css";
import { Labelled } from "./Labelled";
import { RegistrationNumber } from "./RegistrationNumber";
import { RegulatorSelect } from "./RegulatorSelections";

/**
 * The role code is the value and the title its label, so reports and stored data carry the code
 * while users read the title.
 */
const JOBS = getJobTitles().map(({ code, title }) => ({ value: code, label: title }));

export type JobTitleChange = {
  /** The NHS job-role code. */
  jobTitle?: string;
  /** The title's text; only when a title was chosen. */
  jobTitleValue?: string;
  /**
   * Empty when none is chosen, which includes the moment after a new title was picked.
   */
  regulator: string;
  professionalId: string;
};

type JobTitleSelectionsProps = {
  /** The code. This and the next two are read at the start only. */
  jobTitle?: string;
  regulator?: string;
  professionalId?: string;
  /**
   * Keeps regulator and number hidden whatever the title requires. They are still part of each
   * report.
   */
  jobTitleOnly?: boolean;
  required?: boolean;
  horizontal?: boolean;
  hideLabel?: boolean;
  jobTitleDisabled?: boolean;
  onChange: (change: JobTitleChange) => void;
};

/** What somebody works as, and where they are registered for it. */
export function JobTitleSelections(props: JobTitleSelectionsProps): ReactElement {
  const { jobTitleOnly, required = false, horizontal, hideLabel, jobTitleDisabled, onChange } = props;
  const [jobTitle, setJobTitle] = useState(props.jobTitle);
  const [regulator, setRegulator] = useState(props.regulator ?? "");
  const [professionalId, setProfessionalId] = useState(props.professionalId ?? "");
  // Worked out at each render from the current title, so the fields come and go with it. Without a
  // title they stay hidden.
  const showRegulators = !jobTitleOnly && Boolean(jobTitle && requireRegulators(jobTitle));

  // The regulator belonged to the previous title and is cleared. The number is reported as empty,
  // but its state is kept: after R0050 with number 123, choosing R0680 reports "", the field shows
  // 123, and the regulator chosen next is reported together with 123.
  function chooseTitle(code: string): void {
    setJobTitle(code);
    setRegulator("");
    onChange({ jobTitle: code, jobTitleValue: getJobTitleValue(code), regulator: "", professionalId: "" });
  }

  function chooseRegulator(key: string): void {
    setRegulator(key);
    // No `jobTitleValue` here, since the title has not changed; a caller that merges reports keeps
    // the text it had.
    onChange({ jobTitle, regulator: key, professionalId });
  }

  function enterNumber(text: string): void {
    setProfessionalId(text);
    // Only the text is new. Title and regulator come from the last render, where they are up to
    // date.
    onChange({ jobTitle, regulator, professionalId: text });
  }

  return (
    <div className={classNames(classes.parts, horizontal && classes.horizontal)}>
      <Labelled label="Job title" required={required} hideLabel={hideLabel}>
        {(naming) => (
          <div className={classes.title}>
            <RequiredMirror field={{ id: "jobTitle", required }} answered={Boolean(jobTitle)} />
            <Select
              {...naming}
              className={classes.select}
              showSearch={SEARCHED_BY_LABEL}
              placeholder="Select a job title"
              disabled={jobTitleDisabled}
              options={JOBS}
              value={jobTitle || null}
              onChange={chooseTitle}
            />
          </div>
        )}
      </Labelled>
      {showRegulators && (
        <>
          <RegulatorSelect regulator={regulator} hideLabel={hideLabel} onChange={chooseRegulator} />
          <RegistrationNumber professionalId={professionalId} onChange={enterNumber} />
        </>
      )}
    </div>
  );
}
