const scripts = new Map<string, Promise<void>>();

/** Loads an outside service's script once per page; after a failure the next call tries again. */
export function loadScript(address: string): Promise<void> {
  const known = scripts.get(address);
  if (known) return known;
  const loading = new Promise<void>((resolve, reject) => {
    const script = document.createElement("script");
    script.async = true;
    script.src = address;
    script.onload = () => resolve();
    script.onerror = () => {
      scripts.delete(address);
      script.remove();
      reject(new Error(`${new URL(address, document.baseURI).origin} could not be reached`));
    };
    document.head.append(script);
  });
  scripts.set(address, loading);
  return loading;
}
