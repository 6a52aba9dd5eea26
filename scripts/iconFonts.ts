import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, readFileSync, renameSync, writeFileSync } from "node:fs";
import { dirname, join, relative } from "node:path";
import subsetFont from "subset-font";
import { normalizePath, type Plugin } from "vite";
import { iconsInUse, refuseUnknownIcons } from "./iconsInUse.ts";

const CACHE = ".cache/icon-fonts";

type Codes = Map<string, string>;

/** Cuts the icon fonts down to the icons that the sources can show. */
export function iconFonts(): Plugin {
  const sources = readSources("src");
  const isUsed = (codes: Codes) => {
    const used = iconsInUse([...codes.keys()], sources).map((name) => codes.get(name));
    return (code: string) => used.includes(code);
  };

  return {
    name: "icon-fonts",
    apply: "build",
    enforce: "pre",
    // Every page has the same ones.
    sharedDuringBuild: true,
    transform: {
      filter: { id: /\/(font-awesome|material-icons\/iconfont\/filled)\.css$/ },
      async handler(css, id) {
        if (id.endsWith("filled.css")) {
          const codes = codesIn(readFileSync(join(dirname(id), "../css/_codepoints.scss"), "utf8"), /"(\w+)": (\w+)/g);
          return withCutFont(css, id, [...codes.values()].filter(isUsed(codes)));
        }
        const codes = codesIn(css, /\.fa-([\w-]+):before(?=[^}]*content: "\\(\w+)")/g);
        refuseUnknownIcons(css, sources);
        const hasIcon = isUsed(codes);
        const rules = css.replace(/(\.fa-[\w-]+:before,?\s*)+\{\s*content: "\\(\w+)";\s*\}/g, (rule, _last, code) =>
          hasIcon(code) ? rule : "",
        );
        return withCutFont(rules, id, [...codes.values()].filter(hasIcon));
      },
    },
  };
}

function readSources(folder: string): string {
  return readdirSync(folder, { recursive: true, encoding: "utf8" })
    .filter((name) => /\.tsx?$/.test(name) && !name.includes(".test."))
    .map((name) => readFileSync(join(folder, name), "utf8"))
    .join("\n");
}

const codesIn = (list: string, pattern: RegExp): Codes =>
  new Map(Array.from(list.matchAll(pattern), ([, name = "", code = ""]) => [name, code]));

/** A sheet whose font has no other icons than these. */
async function withCutFont(css: string, sheet: string, codes: string[]): Promise<string> {
  const [, name = ""] = css.match(/url\(["']([^"'?]+\.woff2)/) ?? [];
  // Words turn into icons, so their letters stay; by themselves these would bring every icon back.
  const letters = "abcdefghijklmnopqrstuvwxyz0123456789_";
  const icons = String.fromCodePoint(...codes.map((code) => Number.parseInt(code, 16)));
  const font = await subsetFont(readFileSync(join(dirname(sheet), name)), letters + icons, {
    targetFormat: "woff2",
    noLayoutClosure: true,
  });
  const file = keep(font);
  const address = normalizePath(relative(dirname(sheet), file));
  return css.replace(/src: [^;]+;/g, `src: url("${address}") format("woff2");`);
}

/**
 * Builds that run at the same time may write the same font: none reads half of one. Windows lets nobody replace one that is
 * being read.
 */
function keep(font: Buffer): string {
  const file = join(process.cwd(), CACHE, `icons-${createHash("sha256").update(font).digest("hex").slice(0, 8)}.woff2`);
  if (existsSync(file)) return file;
  mkdirSync(dirname(file), { recursive: true });
  writeFileSync(`${file}.${process.pid}`, font);
  renameSync(`${file}.${process.pid}`, file);
  return file;
}
