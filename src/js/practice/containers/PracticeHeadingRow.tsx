/*
 * Turns a practice record into the name, logo and details that the general heading row draws. User
 * and dispatch are not used here and pass straight through.
 */
import type { ReactElement } from "react";
import { HeadingRow } from "../../common/components/frame/HeadingRow";
import type { PracticeRecord } from "../../common/records/practices/PracticeRecord";
import { practiceLogo } from "../../common/utils/files/practiceLogo";
import { classNames } from "../../common/utils/screen/styled";
import type { canSwitchRole } from "../../common/utils/session/canSwitchRole";
import type { Dispatch } from "../../common/utils/store/buildActions";
import type { Persistent } from "../../common/utils/store/persistent";

type PracticeHeadingRowProps = {
  practice: Persistent<PracticeRecord>;
  /**
   * Takes its type from the first parameter of canSwitchRole, so the two cannot drift apart.
   */
  user: Parameters<typeof canSwitchRole>[0];
  dispatch: Dispatch;
};

/** On top of a practice's screens. */
export function PracticeHeadingRow({ practice, ...row }: PracticeHeadingRowProps): ReactElement {
  const [code, reportAddress] = [practice.get("odsCode"), practice.get("reportEmailAddress")];
  // Missing or empty parts drop out before the join, so a lone report address gets no separator in
  // front of it.
  const contacts = [code && `ODS Code: ${code}`, reportAddress && `Reports sent to: ${reportAddress}`].filter(Boolean);
  const src = practiceLogo(practice);
  // A function and not an element, because the heading row supplies the class name. Without a
  // picture an icon stands in, labelled like the image.
  const logo = (className: string | undefined): ReactElement =>
    src ? (
      <img className={className} src={src} alt="logo" />
    ) : (
      <i className={classNames("fa fa-medkit", className)} role="img" aria-label="logo" />
    );
  // The line break appears only if there is a contact line above the address.
  const details = (
    <>
      {contacts.join(" · ")}
      {contacts.length > 0 && <br />}
      {practice.get("address")}
    </>
  );
  return <HeadingRow {...row} type="practice" logo={logo} name={practice.get("name")} details={details} />;
}
