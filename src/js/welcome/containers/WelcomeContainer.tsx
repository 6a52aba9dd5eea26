/*
 * Renders the welcome page from the store: a background, the wizard once there is an invitation,
 * and the overlays on top. The wizard picks the screen for the current step and puts the heading
 * and the progress above it; the screens change the state by dispatching, which leads to the next
 * render.
 */
import type { ReactElement } from "react";
import logo from "../../../images/logo.svg";
import { Dialogs } from "../../common/components/dialogs/Dialogs";
import { Background } from "../../common/components/frame/Background";
import { BusyOverlay } from "../../common/components/frame/BusyOverlay";
import { ModalBackground } from "../../common/components/frame/ModalBackground";
import type { StoreProps } from "../../common/immutable-store";
import type { WelcomeApplicationState } from "../actions/WelcomeActions";
import { type StepProps, stepsOf } from "../components/steps";
import classes from "./WelcomeContainer.module.css";

export function WelcomeContainer({ store, dispatch }: StoreProps<WelcomeApplicationState>): ReactElement {
  const welcome = store.get("welcome");
  const invitation = welcome.get("invitation");
  // The overlay and the dialogs stand outside the check for an invitation, because FetchInvitation
  // needs them before there is one: for its busy state, the offer to try again and the message
  // that the link is over.
  return (
    <>
      <Background />
      {invitation && (
        <ModalBackground>
          <img className={classes.logo} src={logo} alt="Vornalix" />
          <Wizard welcome={welcome} invitation={invitation} dispatch={dispatch} />
        </ModalBackground>
      )}
      <BusyOverlay store={store} dispatch={dispatch} />
      <Dialogs store={store} dispatch={dispatch} />
    </>
  );
}

function Wizard(props: StepProps): ReactElement {
  const { welcome, invitation } = props;
  const steps = stepsOf(invitation);
  const fullname = invitation.get("fullname");
  // Found in the list that fits the invitation. The "password" step has index 2, which gives "Step
  // 3 of 5" for a new account and "Step 3 of 4" for a reset, with the first three marks reached.
  const position = steps.findIndex(({ name }) => name === welcome.get("step"));
  const { title, Screen } = steps[position] ?? steps[0];
  // The marks are hidden from screen readers, as the heading says the same in words. Each step has
  // another component as its Screen, so React mounts it afresh and its autoFocus takes effect.
  return (
    <main>
      <h1 className={classes.title}>
        {invitation.get("passwordReset") ? "Choose a new password" : "Set up your account"}
      </h1>
      {fullname && <p className="text-center">{fullname}</p>}
      <div className={classes.progress} aria-hidden="true">
        {steps.map(({ name }, index) => (
          <span key={name} className={index <= position ? classes.reached : undefined} />
        ))}
      </div>
      <h2 className={classes.step}>
        <small>
          Step {position + 1} of {steps.length}
        </small>
        {title}
      </h2>
      <Screen {...props} />
    </main>
  );
}
