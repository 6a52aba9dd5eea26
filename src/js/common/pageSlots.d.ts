import type { DeferredAction } from "./utils/store/buildActions";

type ActionCreator = () => DeferredAction<Promise<unknown>>;

declare global {
  /** What all code of one page shares. */
  interface Window {
    LoginApplication?: (redirect: string | null) => void;
    DoctorApplication?: () => void;
    AdministrationApplication?: () => void;
    CommissioningApplication?: () => void;
    PracticeApplication?: () => void;
    ServiceApplication?: () => void;
    SpecialistApplication?: () => void;
    /** Runs once the signed-in user is known, and again after an inactivity lock was opened. */
    BOOTSTRAPPED_ACTION?: ActionCreator;
    /** Asks for what the live channel would have told while it was down. */
    CATCH_UP_ACTION?: ActionCreator;
    /** Run when the application returns to the foreground. */
    WINDOW_FOCUSED_ACTIONS?: ActionCreator | ActionCreator[];
    /** While a log-out is under way, requests are expected to fail: their session messages stay away. */
    alreadyLoggedOut?: boolean;
  }
}
