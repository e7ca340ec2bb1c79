/*
 * Draws a still copy of the app's home from what localStorage holds, so that the app's cold start
 * can be compared with a page that asks no service. The stored home settings and location are read
 * and parsed as the module loads, before the single render. The pictures and the stylesheet come
 * in through imports, and the buttons do nothing. Both entries must be stored before the page
 * opens: without them the parsed value is null, reading from it throws, and nothing is drawn.
 */
import { createRoot } from "react-dom/client";
import ArrowDown from "../../../customer_app/assets/images/arrow_down_curv.svg?react";
import Bell from "../../../customer_app/assets/images/bell_new.svg?react";
import Home from "../../../customer_app/assets/images/bottom_home_active.svg?react";
import Menu from "../../../customer_app/assets/images/bottom_more_inactive.svg?react";
import Orders from "../../../customer_app/assets/images/bottom_order_inactive.svg?react";
import Pin from "../../../customer_app/assets/images/location_color_new.svg?react";
import Search from "../../../customer_app/assets/images/search_new.svg?react";
import BetaBadge from "../../../customer_app/assets/pngs/beta_badge.svg?react";
import background from "../../../customer_app/assets/pngs/new_branding_top_frame_bg.svg";
import Services from "../../../customer_app/assets/pngs/services_new.svg?react";
import Wallet from "../../../customer_app/assets/pngs/zelvopay_logo_new.svg?react";
import Offers from "../../../customer_app/assets/svgs/offer_inactive.svg?react";
import "./style.css";

/**
 * What the page reads of a stored item: app_banner for the large picture, icon for the grid, and
 * name for labels. Names also serve as React keys, so they have to differ within a section.
 */
interface Item {
  name: string;
  icon: string;
  app_banner: string;
}

/**
 * The cast checks nothing at run time. A change in the shape of the stored settings shows up only
 * as an error here or while rendering.
 */
const { settings } = JSON.parse(localStorage.getItem("secure.home_settings")!) as { settings: { sections: { data: Item[] }[] } };
/**
 * Sections are taken by position: the first fills the banner and its dots, the second the grid,
 * and later ones are ignored. The first needs at least one item, since the banner reads data[0]
 * without a check.
 */
const [highlights, categories] = settings.sections;
/**
 * The header shows the address in small type above the name.
 */
const place = JSON.parse(localStorage.getItem("secure.location_data")!) as { name: string; address: string };

/**
 * These class strings stand above the render call because its JSX is evaluated at once, and a
 * const can't be read before its line has run.
 */
const round = "flex size-11 items-center justify-center rounded-full bg-white/80";
/**
 * Shared by both tiles, which add their own classes: a ring marks Services as chosen, and
 * "relative" on the other lets its Beta badge be placed against the tile's lower edge.
 */
const tile = "flex h-14 items-center justify-center gap-2.5 rounded-2xl bg-white px-2 text-[11px] font-semibold";
/**
 * With the usual root size of 16px this is a 40px circle, which leaves 4px around the 32px drawing
 * in it.
 */
const disc = "flex size-10 items-center justify-center rounded-full bg-surface-strong";

/** What the app's home shows of itself at first: the same place, pictures and names, drawn with nothing else. */
createRoot(document.getElementById("app")!).render(
  <div className="flex h-full flex-col bg-white">
    <header className="bg-cover bg-center px-4 pt-4 pb-4" style={{ backgroundImage: `url("${background}")` }}>
      <div className="flex items-center justify-between">
        <button className="flex h-12 w-3/5 items-center gap-2 rounded-2xl bg-surface px-3 text-left">
          <Pin className="h-6" />
          <span>
            <span className="block text-[11px]/[14px] text-ink-soft">{place.address}</span>
            <span className="flex items-center gap-1.5 text-sm/[18px] font-bold">
              {place.name} <ArrowDown width={12} />
            </span>
          </span>
        </button>
        <div className="flex gap-2">
          <button aria-label="Search" className={round}>
            <Search width={22} />
          </button>
          <button aria-label="Inbox" className={round}>
            <Bell width={22} />
          </button>
        </div>
      </div>
      <div className="mt-4 grid grid-cols-2 gap-4 px-1">
        <button className={`${tile} ring-2 ring-primary`}>
          <span className={disc}>
            <Services width={32} />
          </span>
          Services
        </button>
        <button className={`${tile} relative`}>
          <span className={disc}>
            <Wallet width={32} />
          </span>
          Zelvo Pay
          <BetaBadge label="Beta" width={32} className="absolute -bottom-1.5 left-5" />
        </button>
      </div>
    </header>
    <div className="min-h-0 flex-1 overflow-y-auto px-4 pt-4">
      <button aria-label={highlights!.data[0]!.name} className="relative aspect-[2] w-full overflow-hidden rounded-2xl">
        <img src={highlights!.data[0]!.app_banner} alt="" className="size-full object-cover" />
        <span className="absolute inset-x-0 bottom-2.5 flex justify-center gap-1">
          {highlights!.data.map(({ name }, at) => (
            <span key={name} className={`size-1.5 rounded-full ${at ? "bg-ink/10" : "bg-ink"}`} />
          ))}
        </span>
      </button>
      <section className="mt-6 grid grid-cols-4 gap-x-5 gap-y-2.5">
        {categories!.data.slice(0, 7).map(({ name, icon }) => (
          <Cell key={name} name={name}>
            <img src={icon} alt="" className="size-full" />
          </Cell>
        ))}
        <Cell name="More">…</Cell>
      </section>
    </div>
    <nav className="flex h-[60px] shadow-[0_-2px_16px_rgb(20_26_51/0.12)]">
      {Object.entries({ Home, Offers, Orders, Cart: Orders, Menu }).map(([name, Icon]) => (
        <button key={name} className="flex flex-1 flex-col items-center justify-center gap-1 text-[10px] uppercase">
          <Icon width={24} />
          {name}
        </button>
      ))}
    </nav>
  </div>,
);

/**
 * One square with its name below. The grid has four columns, so seven categories and "More" make
 * two full rows. The square clips its content to the rounded corners, whether that is a picture or
 * the "…" of the last cell. As a function declaration it can be used by the render call above it.
 */
function Cell({ name, children }: { name: string; children: React.ReactNode }) {
  return (
    <button className="flex flex-col items-center">
      <span className="flex aspect-square w-full items-center justify-center overflow-hidden rounded-2xl bg-surface">{children}</span>
      <span className="mt-1.5 text-xs/[1.3]">{name}</span>
    </button>
  );
}
