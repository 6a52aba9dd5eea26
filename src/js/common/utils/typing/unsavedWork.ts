import { browserBoxes } from "../../../platform/browserBoxes";
import type { Id } from "../../records/people/UserRecord";
import { answerOtherTabs } from "../session/otherTabs";

/** Its kind and id: a case 12 and a service 12 are two things. */
export type WorkName = `${string} ${Id}`;

/** What somebody has written or chosen, and the server doesn't have yet. */
export type UnsavedWork = {
  name: WorkName;
  /** What its writer is told before it is lost, as a sentence. */
  loss?: string;
  /**
   * Tells whether the server has it now. Work without this is finished by its writer alone, who is asked before it is
   * left. `isClosing`: the page is about to go, so that nobody can wait for the answer.
   */
  save?: (isClosing: boolean) => Promise<boolean>;
  /** It lies over the views, or aside: they can be left meanwhile, but not the page. */
  outlivesView?: true;
  /** Its writer has agreed to lose it with the view: it closes, or takes its changes back. */
  drop?: () => void;
};

/** Tells what is unsaved at this moment. */
type Holder = () => readonly UnsavedWork[];

export type Ask = (question: { losses: string[]; end: string }) => Promise<boolean>;

const PATIENCE = 8000;
const ANY_LOSS = "Changes you made may not be saved.";
const END = "Do you really want to leave?";

const holders = new Set<Holder>();

/** Its writer has agreed to lose what was there, and the page is about to go. */
let isGivenUp = false;

let refuseFormer = (): void => {};
let ask: Ask = async ({ losses, end }) => browserBoxes().confirm([...losses, end].join("\n"));

/** For a page that has dialogs of its own. What comes back ends it. */
export function askBy(pagesOwn: Ask): () => void {
  const former = ask;
  ask = pagesOwn;
  return () => {
    ask = former;
  };
}

/** Nothing that the holder names is lost without a question. What comes back ends it; the same one counts once. */
export function holdWork(holder: Holder): () => void {
  holders.add(holder);
  takeUpAgain();
  answerOtherTabs(endWithSession);
  window.addEventListener("pagehide", saveLast);
  window.addEventListener("beforeunload", holdPage);
  for (const activity of ["pointerdown", "keydown"]) window.addEventListener(activity, takeUpAgain, true);
  return () => void holders.delete(holder);
}

const unsavedWork = (): UnsavedWork[] => [...holders].flatMap((holder) => holder());

export const hasUnsavedWork = (): boolean => unsavedWork().length > 0;

/** Before a view is left: what can be saved follows behind the next one. */
export const hasToAsk = (): boolean => unsavedWork().some(endsWithView);

/**
 * Before a view is left, or the dialog that holds the named work. Of several that want to leave the last one is asked
 * about.
 */
export async function mayLeave(name?: WorkName): Promise<boolean> {
  const left = unsavedWork().filter((work) => (name ? work.name === name : endsWithView(work)));
  const isLeaving = await mayLose(left);
  if (isLeaving) for (const { drop } of left) drop?.();
  return isLeaving;
}

/** With what the view is about, such as a case that goes back: nobody is asked any more. */
export function dropWork(): void {
  for (const { drop } of unsavedWork().filter(endsWithView)) drop?.();
}

/**
 * Before the session ends, or changes its organisation, and the page goes; `saveWork` comes first. `elsewhere`: what is
 * lost in other tabs.
 */
export async function mayLeavePage(elsewhere: string[] = []): Promise<boolean> {
  const isLeaving = await mayLose(unsavedWork(), elsewhere);
  if (isLeaving) giveUpWork();
  return isLeaving;
}

/** From here on nobody is asked, and nothing is saved, until somebody works on here. */
export function giveUpWork(): void {
  isGivenUp = true;
}

/** Nobody is kept from leaving by what could not be saved, nor for long by a server that does not answer. */
export async function saveWork(isClosing = false): Promise<void> {
  if (isGivenUp) return;
  const saves = unsavedWork().map(({ save }) => save?.(isClosing));
  const patience = new Promise((resolve) => setTimeout(resolve, PATIENCE));
  await Promise.race([patience, Promise.allSettled(saves)]);
}

/** For another tab that wants to go on with it. Tells whether the server has all of it. */
export async function saveNamed(name: WorkName): Promise<boolean> {
  const saves = unsavedWork()
    .filter((work) => work.name === name)
    .map(({ save }) => save?.(false) ?? false);
  return Promise.all(saves).then(
    (results) => results.every(Boolean),
    () => false,
  );
}

function isFinishedByHand({ save }: UnsavedWork): boolean {
  return !save;
}

function endsWithView(work: UnsavedWork): boolean {
  return isFinishedByHand(work) && !work.outlivesView;
}

const lossesOf = (work: UnsavedWork[]): string[] => work.map(({ loss = ANY_LOSS }) => loss);

/** Another tab wants to sign out. */
function endWithSession(): string[] {
  void saveWork();
  return lossesOf(unsavedWork().filter(isFinishedByHand));
}

async function mayLose(work: UnsavedWork[], elsewhere: string[] = []): Promise<boolean> {
  const losses = [...new Set([...lossesOf(work), ...elsewhere.map((loss) => `In another tab: ${loss}`)])];
  if (losses.length === 0) return true;
  refuseFormer();
  return new Promise((resolve, reject) => {
    refuseFormer = () => resolve(false);
    ask({ losses, end: END }).then(resolve, reject);
  });
}

function saveLast(): void {
  void saveWork(true);
}

/** The browser asks whether to leave, and meanwhile the work is saved: nobody would hear how a last request has ended. */
function holdPage(event: BeforeUnloadEvent): void {
  if (isGivenUp || !hasUnsavedWork()) return;
  event.preventDefault();
  // Older browsers ask for nothing else.
  event.returnValue = true;
  void saveWork();
}

function takeUpAgain(): void {
  isGivenUp = false;
}
