import type { ComponentType, HTMLAttributes, ReactElement } from "react";

type Flags<Name extends string> = { [Key in Name]?: boolean };

/** Class names joined; what is not set is left out. */
export function classNames(...names: (string | false | null | undefined)[]): string {
  return names.filter(Boolean).join(" ");
}

/** An element with a look of its own, and flags that each add one more class. */
export function styled<Flag extends string = never>(
  Tag: "div" | "span",
  className: string | undefined,
  flagClasses = {} as Record<Flag, string | undefined>,
): ComponentType<HTMLAttributes<HTMLElement> & Flags<Flag>> {
  const flags = Object.entries(flagClasses) as [Flag, string][];
  return function Styled({ className: extra, ...properties }): ReactElement {
    const attributes: Record<string, unknown> = { ...properties };
    const names = [className, extra];
    for (const [flag, name] of flags) {
      if (attributes[flag]) names.push(name);
      delete attributes[flag];
    }
    return <Tag {...attributes} className={classNames(...names)} />;
  };
}
