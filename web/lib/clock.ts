// Keeps the application's time in one zone. A person may fix a zone other than the device's; every local reading
// of a date then follows it, because the date type itself and the locale formatter are moved, not their callers.
// Instants are never moved: nothing that is stored or synchronised changes with the zone.
import type { ClockLibrary } from './globals.d.ts';
import { MINUTE, utc, zoneClock } from './zone-clock.ts';

const KEY = 'tolvek.zone';

const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'] as const;
const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'] as const;

const two = (n: number) => (n < 10 ? `0${n}` : String(n));

/** The platform's own, whatever is installed over it. */
const Device = Date;
const DeviceFormat = typeof Intl === 'object' ? Intl.DateTimeFormat : undefined;

export function valid(zone: unknown): zone is string {
  if (typeof zone !== 'string' || !zone || zone.length > 64 || !DeviceFormat) return false;
  try {
    new DeviceFormat('en-US', { timeZone: zone });
    return true;
  } catch {
    return false;
  }
}

type Field = 'FullYear' | 'Month' | 'Date' | 'Day' | 'Hours' | 'Minutes' | 'Seconds';
const FIELDS: readonly Field[] = ['FullYear', 'Month', 'Date', 'Day', 'Hours', 'Minutes', 'Seconds'];
const SETTERS = ['FullYear', 'Month', 'Date', 'Hours', 'Minutes', 'Seconds', 'Milliseconds'] as const;

/** A date alone, which every platform reads as UTC midnight, and a text that names its zone. */
const DAY_ALONE = /^[+-]?\d{4,6}(?:-\d{2}(?:-\d{2})?)?$/;
const NAMES_ZONE = /(?:z|[+-]\d{2}(?::?\d{2})?)\s*(?:\([^)]*\))?$|\b(?:GMT|UTC|UT)\b/i;

function primitive(given: unknown): unknown {
  if (given === null || (typeof given !== 'object' && typeof given !== 'function')) return given;
  const value: unknown = given.valueOf();
  return typeof value === 'object' || typeof value === 'function' ? String(given) : value;
}

/** Moves the local readings of dates to a zone. */
function install(zone: string): void {
  const { off, fromWall } = zoneClock(zone);
  const proto = Device.prototype;
  const time = proto.getTime;
  const setTime = proto.setTime;
  const own = {
    year: proto.getFullYear,
    month: proto.getMonth,
    date: proto.getDate,
    hours: proto.getHours,
    minutes: proto.getMinutes,
    seconds: proto.getSeconds,
    ms: proto.getMilliseconds,
  };

  /** The wall reading of a date, as a date to be read in UTC. */
  const wallOf = (d: Date): Date => {
    const t = time.call(d);
    return new Device(t + off(t) * MINUTE);
  };

  function parse(text: string): number {
    const s = String(text).trim();
    const t = Device.parse(s);
    if (Number.isNaN(t) || DAY_ALONE.test(s) || NAMES_ZONE.test(s)) return t;
    // The platform took it for the device's clock: the fields it understood are what was meant.
    const d = new Device(t);
    return fromWall(
      utc(
        own.year.call(d),
        own.month.call(d),
        own.date.call(d),
        own.hours.call(d),
        own.minutes.call(d),
        own.seconds.call(d),
        own.ms.call(d),
      ),
    );
  }

  const put = (target: object, name: string, value: unknown) =>
    Object.defineProperty(target, name, { value, writable: true, configurable: true, enumerable: false });

  for (const field of FIELDS) {
    const read = proto[`getUTC${field}`];
    put(proto, `get${field}`, function (this: Date) {
      return read.call(wallOf(this));
    });
  }
  put(proto, 'getYear', function (this: Date) {
    return wallOf(this).getUTCFullYear() - 1900;
  });
  put(proto, 'getTimezoneOffset', function (this: Date) {
    const t = time.call(this);
    return Number.isNaN(t) ? Number.NaN : 0 - off(t);
  });
  for (const field of SETTERS) {
    const write = proto[`setUTC${field}`] as (this: Date, ...args: number[]) => number;
    put(proto, `set${field}`, function (this: Date, ...args: number[]) {
      return setTime.call(this, fromWall(write.apply(wallOf(this), args)));
    });
  }

  const dateText = (w: Date) =>
    `${WEEKDAYS[w.getUTCDay()]} ${MONTHS[w.getUTCMonth()]} ${two(w.getUTCDate())} ${w.getUTCFullYear()}`;
  const timeText = (d: Date, w: Date) => {
    const minutes = off(time.call(d));
    const ahead = Math.abs(minutes);
    return `${two(w.getUTCHours())}:${two(w.getUTCMinutes())}:${two(w.getUTCSeconds())} GMT${
      minutes < 0 ? '-' : '+'
    }${two(Math.floor(ahead / 60))}${two(ahead % 60)} (${zone})`;
  };
  const written = (text: (d: Date, wall: Date) => string) =>
    function (this: Date) {
      const wall = wallOf(this);
      return Number.isNaN(time.call(wall)) ? 'Invalid Date' : text(this, wall);
    };
  const full = (d: Date, w: Date) => `${dateText(w)} ${timeText(d, w)}`;
  put(
    proto,
    'toDateString',
    written((_, w) => dateText(w)),
  );
  put(proto, 'toTimeString', written(timeText));
  put(proto, 'toString', written(full));

  const zoned = (options?: Intl.DateTimeFormatOptions): Intl.DateTimeFormatOptions => ({
    ...options,
    timeZone: options?.timeZone ?? zone,
  });
  for (const name of ['toLocaleString', 'toLocaleDateString', 'toLocaleTimeString'] as const) {
    const write = proto[name] as (
      this: Date,
      locales?: Intl.LocalesArgument,
      options?: Intl.DateTimeFormatOptions,
    ) => string;
    put(
      proto,
      name,
      function (this: Date, locales?: Intl.LocalesArgument, options?: Intl.DateTimeFormatOptions) {
        return write.call(this, locales, zoned(options));
      },
    );
  }

  function instant(args: readonly unknown[]): number {
    if (args.length === 0) return Device.now();
    if (args.length === 1) {
      const given = args[0];
      if (given instanceof Device) return time.call(given);
      const value = primitive(given);
      return typeof value === 'string' ? parse(value) : Number(value);
    }
    return fromWall(Device.UTC(...(args.slice(0, 7).map(Number) as [number, number])));
  }

  function ZDate(...args: unknown[]): Date | string {
    if (!new.target) return new Device().toString();
    return Reflect.construct(Device, [instant(args)], new.target);
  }
  ZDate.prototype = proto;
  put(ZDate, 'name', 'Date');
  put(ZDate, 'length', 7);
  put(ZDate, 'now', Device.now);
  put(ZDate, 'UTC', Device.UTC);
  put(ZDate, 'parse', parse);
  put(proto, 'constructor', ZDate);
  put(globalThis, 'Date', ZDate);

  const Format = DeviceFormat as typeof Intl.DateTimeFormat;
  function ZDTF(locales?: Intl.LocalesArgument, options?: Intl.DateTimeFormatOptions) {
    return new Format(locales as string, zoned(options));
  }
  ZDTF.prototype = Format.prototype;
  put(ZDTF, 'name', 'DateTimeFormat');
  put(ZDTF, 'supportedLocalesOf', Format.supportedLocalesOf);
  put(Format.prototype, 'constructor', ZDTF);
  put(Intl, 'DateTimeFormat', ZDTF);
}

function chosenZone(): string | undefined {
  try {
    const choice = JSON.parse(localStorage.getItem(KEY) ?? 'null');
    return choice?.mode === 'fixed' && valid(choice.zone) ? choice.zone : undefined;
  } catch {
    return undefined;
  }
}

/** The platform takes its time to name the zone. */
const NAMED_MS = 10_000;
let named = { at: Number.NEGATIVE_INFINITY, zone: '' };

/** A page may stay open through a journey: the device's clock then moves under it. */
function deviceZone(): string {
  const at = Device.now();
  if (Math.abs(at - named.at) < NAMED_MS) return named.zone;
  try {
    named = { at, zone: (DeviceFormat && new DeviceFormat().resolvedOptions().timeZone) || '' };
  } catch {
    named = { at, zone: '' };
  }
  return named.zone;
}

/** Reads the person's choice and moves the date type if it asks for that. Once for each page. */
export function start(): ClockLibrary {
  const chosen = chosenZone();
  const patched =
    chosen !== undefined &&
    chosen !== deviceZone() &&
    DeviceFormat !== undefined &&
    typeof Reflect === 'object';
  const { getHours, getMinutes } = Device.prototype;
  if (patched) install(chosen);
  return {
    KEY,
    get device() {
      return deviceZone();
    },
    get zone() {
      return chosen ?? deviceZone();
    },
    fixed: chosen !== undefined,
    patched,
    valid,
    deviceTime(ms) {
      const d = new Device(ms);
      return { hour: getHours.call(d), minute: getMinutes.call(d) };
    },
  };
}

globalThis.TOLVEK_CLOCK = start();
