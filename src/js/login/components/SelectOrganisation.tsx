/*
 * Asks the server on mounting what the user may work for, then either leaves the page at once or
 * shows the form to choose. The answer runs through a fixed order of cases: a requested page that
 * a single organisation fits, a system administrator, a user with a real choice, and last a user
 * with simple permissions. Nothing is rendered until the form is needed or the request has failed.
 * A failure comes with a button that runs the same request again.
 */
import { Alert, Button } from "antd";
import { type ReactElement, useEffect, useEffectEvent, useState } from "react";
import { DialogTitle } from "../../common/components/dialogs/DialogTitle";
import type { UserOrganisationAnswer } from "../../common/records/people/UserOrganisationAnswer";
import { isApp } from "../../common/utils/screen/device";
import { http } from "../../common/utils/server/http";
import { goOn } from "../utils/goOn";
import { isInAppRedirect } from "../utils/isInAppRedirect";
import { openRolePage } from "../utils/openRolePage";
import { choiceFor, isSimplePermissions } from "../utils/organisations";
import { unexpectedError } from "../utils/unexpectedError";
import { OrganisationForm } from "./OrganisationForm";
import classes from "./SelectOrganisation.module.css";

const HAND_OVER_DELAY = 500;

type SelectOrganisationProps = { redirect: string | null; onClose: () => void };

/** What the user works for in this session. Whoever has no choice goes straight on. */
export function SelectOrganisation({ redirect, onClose }: SelectOrganisationProps): ReactElement | null {
  const [choice, setChoice] = useState<UserOrganisationAnswer | null>(null);
  const [failure, setFailure] = useState<string | null>(null);

  // Also serves "Try again", so the old failure is cleared first and its alert is gone while the
  // new request runs.
  const fetchChoice = async (): Promise<void> => {
    setFailure(null);
    try {
      const answer = await http.get<UserOrganisationAnswer>("/user/userOrganisation");
      // Comes before the administrator's case, so an administrator who asked for a page also gets
      // there when one organisation fits it. The phone application ignores the redirect.
      if (redirect && !isApp() && isOnlyChoice(redirect, answer)) goOn(redirect);
      else if (answer.isSystemAdmin) setTimeout(() => enterAsAdministrator(answer), HAND_OVER_DELAY);
      else if (!isSimplePermissions(answer)) setChoice(answer);
      // Nothing is shown that the user could go on from.
      else if (!(await enterOnlyOrganisation(answer))) onClose();
    } catch (error) {
      setFailure(unexpectedError(error));
    }
  };
  // Keeps the function out of the effect's dependencies. It is a new function on each render and
  // would otherwise send the request again each time.
  const start = useEffectEvent(fetchChoice);
  useEffect(() => {
    start();
  }, []);

  if (!choice && !failure) return null;
  return (
    <main className={classes.page}>
      <section className={classes.chooser}>
        <header className={classes.header}>
          <DialogTitle onClose={onClose}>
            <h1>Select Organisation</h1>
          </DialogTitle>
        </header>
        {failure && (
          <Alert
            type="error"
            title={failure}
            action={
              <Button size="small" onClick={fetchChoice}>
                Try again
              </Button>
            }
          />
        )}
        {choice && <OrganisationForm choice={choice} onCancel={onClose} />}
      </section>
    </main>
  );
}

/** The page that was asked for finds the organisation by itself. */
function isOnlyChoice(redirect: string, answer: UserOrganisationAnswer): boolean {
  // For "/doctor" and an answer with one practice this is true. With two services, "/specialist"
  // gives false and the form decides.
  const among = choiceFor(redirect);
  return among !== undefined && answer[among].length === 1;
}

function enterAsAdministrator({ role }: UserOrganisationAnswer): void {
  if (isApp() && role) openRolePage(role);
  else goOn("/");
}

/** False when the phone application has no page for it. */
async function enterOnlyOrganisation(answer: UserOrganisationAnswer): Promise<boolean> {
  // A practice takes precedence over a service; with neither, undefined is passed on.
  if (isApp()) return isInAppRedirect(answer.managingPractices[0] ?? answer.managingServices[0]);
  goOn("/");
  return true;
}
