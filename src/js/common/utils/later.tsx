import { type ComponentType, type ReactElement, useEffect, useState } from "react";

const RETRY_DELAY = 5000;

/**
 * A screen that the page does not start with. It is fetched as soon as anything on the page is pressed, so that it is
 * there when it has to be shown. React's own `lazy` would hold it back for 300 ms, and take the page down when the
 * fetch fails. A heavy screen that few people open is not fetched ahead.
 */
export function later<Props extends object>(
  fetchScreen: () => Promise<ComponentType<Props>>,
  { ahead = true } = {},
): ComponentType<Props> {
  let fetched: ComponentType<Props> | undefined;
  const fetch = async (): Promise<void> => {
    fetched ??= await fetchScreen();
  };
  if (ahead) window.addEventListener("pointerdown", () => fetch().catch(() => {}), { once: true });

  // biome-ignore lint/correctness/noComponentHookFactories: called once for each screen, outside of components
  return function Later(props: Props): ReactElement | null {
    const [Screen, setScreen] = useState(() => fetched);
    useEffect(() => {
      let retry: ReturnType<typeof setTimeout>;
      const show = (): void => {
        fetch().then(
          () => setScreen(() => fetched),
          () => {
            retry = setTimeout(show, RETRY_DELAY);
          },
        );
      };
      show();
      return () => clearTimeout(retry);
    }, []);
    return Screen ? <Screen {...props} /> : null;
  };
}
