/*
 * Lets a person pick the organisation for the session and opens its page. The answer is turned
 * into entries, which are shown as tiles or behind a search, and only the key of the chosen one is
 * kept as state. Both the frequent login and the confirmed choice split by platform: a browser
 * goes on to an address, while the application opens its own pages and may refuse.
 */
import { Button } from "antd";
import { type FormEvent, type ReactElement, useState } from "react";
import type { UserOrganisationAnswer } from "../../common/records/people/UserOrganisationAnswer";
import { openPage } from "../../common/utils/pages/openPage";
import { pageAddress } from "../../common/utils/pages/pages";
import { isApp } from "../../common/utils/screen/device";
import { useMediaQuery } from "../../common/utils/screen/useMediaQuery";
import { refuseAdministrators } from "../../common/utils/session/refuseAdministrators";
import { goOn } from "../utils/goOn";
import { isInAppRedirect } from "../utils/isInAppRedirect";
import { entriesOf, entryAddress, entryKey, type FrequentLogin, frequentLogin } from "../utils/organisations";
import classes from "./OrganisationForm.module.css";
import { OrganisationSearch } from "./OrganisationSearch";
import { OrganisationTiles } from "./OrganisationTiles";

const NARROW = "(max-width: 768px)";

/**
 * In a browser the address carries the organisation. The application opens the page without it,
 * and only for clinicians.
 */
function openFrequentLogin({ isClinician, page, organisationId }: FrequentLogin): void {
  if (!isApp()) goOn(pageAddress(page, organisationId));
  else if (isClinician) openPage(pageAddress(page));
  else refuseAdministrators();
}

type Props = { choice: UserOrganisationAnswer; onCancel: () => void };

/** The usual organisation with one click, and all of them: a few as tiles, many behind a search. */
export function OrganisationForm({ choice, onCancel }: Props): ReactElement {
  const isNarrow = useMediaQuery(NARROW);
  const [chosenKey, setChosenKey] = useState<string | null>(null);
  const [opening, setOpening] = useState(false);

  const entries = entriesOf(choice, isApp());
  // Looked up anew on each render; a key that fits no entry leaves nothing chosen and Confirm
  // disabled.
  const chosen = entries.find((entry) => entryKey(entry) === chosenKey);
  // Three entries are searched on a narrow screen, as 3 > 2, but shown as tiles on a wide one.
  // Five are searched on both.
  const isLong = entries.length > (isNarrow ? 2 : 4);
  const frequent = frequentLogin(choice);

  const confirm = async (event: FormEvent): Promise<void> => {
    event.preventDefault();
    if (!chosen) return;
    // Keeps Confirm disabled while the page changes. Only a redirect that the application did not
    // make enables it again, for another choice.
    setOpening(true);
    if (!isApp()) goOn(entryAddress(chosen));
    else if (!(await isInAppRedirect(chosen))) setOpening(false);
  };

  // Both components take the same props, so a change of width can swap them without losing the
  // choice, which is kept here.
  const List = isLong ? OrganisationSearch : OrganisationTiles;
  return (
    <form onSubmit={confirm}>
      <p>Please select an organisation for this session</p>
      {frequent && (
        <div className={classes.frequent}>
          <b>Most Frequent Login: </b>
          <span>Organisation: {frequent.organisation}</span>
          <span>Role: {frequent.isClinician ? "Clinician" : "Administrative"}</span>
          <Button type="primary" onClick={() => openFrequentLogin(frequent)}>
            Login
          </Button>
        </div>
      )}
      <List entries={entries} chosenKey={chosenKey} onChoose={setChosenKey} />
      <footer className={classes.footer}>
        <Button onClick={onCancel}>Cancel</Button>
        <Button danger type="primary" htmlType="submit" disabled={!chosen || opening}>
          Confirm
        </Button>
      </footer>
    </form>
  );
}
