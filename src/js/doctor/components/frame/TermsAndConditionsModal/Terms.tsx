import { type ReactElement, useEffect, useEffectEvent, useRef, useState } from "react";
import { Html } from "../../../../common/components/controls/Html";
import { TextLink } from "../../../../common/components/controls/TextLink";
import { openLinkOutside } from "../../../../common/utils/pages/openLinkOutside";
import { http } from "../../../../common/utils/server/http";
import type { Markup } from "../../../../common/utils/texts/markup";
import classes from "./TermsAndConditionsModal.module.css";

/** The classes by which the terms set their headings apart. */
const TITLES = ["first-title", "second-title", "third-title", "fourth-title"];

/** How far from the end the text counts as read. */
const END_MARGIN = 20;

type TermsProps = {
  onShowAcceptButton: () => void;
  /** The end of the text is in sight. */
  onScrollBottom: () => void;
};

/** The latest terms in a box of their own. */
export function Terms({ onShowAcceptButton, onScrollBottom }: TermsProps): ReactElement | null {
  const box = useRef<HTMLElement>(null);
  const [terms, setTerms] = useState<Markup | "failed" | null>(null);

  const fetchTerms = async (): Promise<void> => {
    try {
      const { term } = await http.postJson<{ term?: string }>("/terms/fetchLatestTerm", undefined, {
        repeatable: true,
      });
      if (!term) throw new Error("There are no terms to accept");
      const { cleanHtml } = await import("../../../../common/utils/texts/cleanHtml");
      setTerms(cleanHtml(term, TITLES));
      onShowAcceptButton();
    } catch {
      setTerms("failed");
    }
  };
  const fetchAtFirst = useEffectEvent(fetchTerms);
  useEffect(() => {
    fetchAtFirst();
  }, []);

  const noteEnd = (): void => {
    if (!box.current) return;
    const { scrollTop, clientHeight, scrollHeight } = box.current;
    if (scrollTop + clientHeight + END_MARGIN > scrollHeight) onScrollBottom();
  };
  // Terms that fit their box never scroll.
  const noteSize = useEffectEvent(noteEnd);
  useEffect(() => {
    if (!terms || !box.current) return;
    const observer = new ResizeObserver(noteSize);
    observer.observe(box.current);
    return () => observer.disconnect();
  }, [terms]);

  if (terms === "failed") {
    return (
      <p className={classes.failed} role="alert">
        The terms could not be loaded. <TextLink onClick={fetchTerms}>Try again</TextLink>
      </p>
    );
  }
  if (!terms) return null;
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls it
    <section ref={box} className={classes.terms} aria-label="Terms" tabIndex={0} onScroll={noteEnd}>
      <Html message={terms} onClick={openLinkOutside} />
    </section>
  );
}
