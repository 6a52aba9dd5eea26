/*
 * Shows rows of checkboxes for the events a user can be told about, picked by the user's roles.
 * The rows of specialists and referrers come from the tables below and share one drawing function,
 * while secretaries get a component of their own, because their settings depend on each other. A
 * box is checked from the user passed in and a click only calls `onSave`, so it changes when the
 * stored user does.
 */
import type { MapOf } from "immutable";
import type { ReactElement } from "react";
import type { NotificationSettings } from "../../../records/people/UserRecord";
import type { UserState } from "../../../reducers/user";
import { Option } from "../../controls/FormField/Option";
import { DataRow } from "./DataRow";
import classes from "./PersonalSettings.module.css";
import { SecretarialNotifications } from "./SecretarialNotifications";

/**
 * The group inbox setting is an address and not a yes or no, so no checkbox in these tables may
 * stand for it.
 */
type Flag = Exclude<keyof NotificationSettings, "receiveGroupInboxEmail">;

type NotificationRow = { label: string; note?: string; boxes: [text: string, setting: Flag][] };

export type SettingsProps = {
  user: MapOf<UserState>;
  /** `isClosing`: the page is about to go. */
  onSave: (changes: NotificationSettings, isClosing?: boolean) => unknown;
};

const MAY_BE_OVERRIDDEN = "NOTE: Your service may override your settings";

const FOR_SPECIALISTS: NotificationRow[] = [
  {
    label: "New dEvedude Case Notifications",
    note: MAY_BE_OVERRIDDEN,
    boxes: [
      ["E-mail", "receiveEmailNotificationOnNewCase"],
      ["Push notifications", "receiveNotificationOnNewCase"],
    ],
  },
  {
    label: "New re-directed Case Notifications",
    note: MAY_BE_OVERRIDDEN,
    boxes: [
      ["E-mail", "receiveEmailNotificationOnRedirect"],
      ["SMS", "receiveSmsNotificationOnRedirect"],
    ],
  },
];

const FOR_REFERRERS: NotificationRow[] = [
  {
    label: "Report is completed by the specialist",
    boxes: [
      ["E-mail", "sendEmailOnReportCompleted"],
      ["Push notifications", "sendNotificationOnReportCompleted"],
    ],
  },
  {
    label: "Patient returns questionnaire",
    boxes: [
      ["Email", "sendEmailOnQuestionnaireReturn"],
      ["Push notifications", "sendNotificationOnQuestionnaireReturn"],
    ],
  },
];

/** What the user hears about, and how. */
export function Notifications({ user, onSave }: SettingsProps): ReactElement {
  // A doctor whose list of practices is missing or empty gets no rows about reports and
  // questionnaires.
  const refersPatients = user.get("isDoctor") && Boolean(user.get("practices")?.size);

  // A setting that the user record lacks counts as off. A click sends that one setting alone, for
  // example { receiveSmsNotificationOnRedirect: true }. Label and setting serve as keys, so
  // neither may occur twice among its neighbours.
  const showRow = ({ label, note, boxes }: NotificationRow): ReactElement => (
    <DataRow key={label} label={label} note={note}>
      {boxes.map(([text, setting]) => (
        <Option
          key={setting}
          type="checkbox"
          text={text}
          checked={user.get(setting) ?? false}
          onChange={(event) => onSave({ [setting]: event.target.checked })}
        />
      ))}
    </DataRow>
  );

  return (
    <>
      <h2 className={classes.heading}>Notifications</h2>
      {user.get("isSpecialist") && FOR_SPECIALISTS.map(showRow)}
      {user.get("isSecretary") && <SecretarialNotifications user={user} onSave={onSave} />}
      {refersPatients && FOR_REFERRERS.map(showRow)}
    </>
  );
}
