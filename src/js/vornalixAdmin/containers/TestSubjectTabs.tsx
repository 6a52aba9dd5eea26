/*
 * Offers three ways to say what a test message is about, one on each tab. It holds no state: the
 * shown tab, the listed patient and the case ID come in as props and each change goes out through
 * its own callback, so a value outlasts a change of tab if the caller keeps it.
 */
import { Radio } from "antd";
import type { ReactElement, ReactNode } from "react";
import { FieldGroup } from "../../common/components/controls/FieldGroup";
import { Tabs } from "../../common/components/frame/Tabs";
import { SettingText } from "./SettingText";

/**
 * These are the tab keys, and the connection test also passes the chosen one on as messageType, so
 * renaming one changes more than the tabs.
 */
export type TestSubject = "SelectPatient" | "NewPatient" | "SelectCase";

/** It is about nobody. */
export const DEFAULT_CASE = "162314";

type TestSubjectTabsProps = {
  shown: TestSubject;
  onChange: (subject: TestSubject) => void;
  /**
   * The value is what onList gets back when its radio is chosen.
   */
  testPatients: { value: string; label: string }[];
  listed: string;
  onList: (testPatient: string) => void;
  /** The fields of somebody who is on no list. */
  newPatient: ReactNode;
  /**
   * May be empty: the label only names the default case, and putting it in place is left to the
   * caller.
   */
  caseId: string;
  onCaseId: (id: string) => void;
};

/** Whom the message that tries a connection is about. */
export function TestSubjectTabs(props: TestSubjectTabsProps): ReactElement {
  const { shown, onChange, testPatients, listed, onList, newPatient, caseId, onCaseId } = props;
  return (
    <Tabs
      type="strip"
      shown={shown}
      onChange={onChange}
      items={[
        {
          key: "SelectPatient",
          label: "Select Patient",
          children: (
            <FieldGroup label="Test patient">
              <Radio.Group
                vertical
                options={testPatients}
                value={listed}
                onChange={({ target }) => onList(target.value)}
              />
            </FieldGroup>
          ),
        },
        { key: "NewPatient", label: "New Patient", children: newPatient },
        {
          key: "SelectCase",
          label: "Select Case",
          children: (
            <SettingText label={`Case ID (Default case ${DEFAULT_CASE})`} required value={caseId} onChange={onCaseId} />
          ),
        },
      ]}
    />
  );
}
