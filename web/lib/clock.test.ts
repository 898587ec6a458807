/*
 * Runs the clock script in separate VM contexts, each with its own Date and Intl, and checks what
 * dates read there. The script is bundled once; page then sets the process's time zone as the
 * device, stores a zone choice, runs the script and returns a function that evaluates further code
 * in that context. Expectations are either written out or taken from an unpatched context whose
 * device really is in the zone. The device zone belongs to the process and not to a context, so a
 * page has to be used before the next one is made for another device.
 */
import { createContext, runInContext } from 'node:vm';
import { buildSync } from 'esbuild';
import { afterAll, describe, expect, it } from 'vitest';

/**
 * Bundling pulls in the imported zone code, and the iife format leaves a plain script:
 * runInContext does not accept import statements. Nothing is written to disk.
 */
const script = buildSync({
  entryPoints: [`${import.meta.dirname}/clock.ts`],
  bundle: true,
  write: false,
  format: 'iife',
}).outputFiles[0]!.text;

const home = process.env['TZ'];
afterAll(() => {
  // Assigning undefined to an environment variable would store the text 'undefined', hence the
  // fallback.
  process.env['TZ'] = home ?? 'UTC';
});

/** A page of its own with its own date type, on a device in `device`. */
function page(device: string, choice?: unknown) {
  // Must come before the script runs, because start compares the chosen zone with the device's at
  // that moment and decides once whether to patch.
  process.env['TZ'] = device;
  // A string goes in raw so that a test can store broken JSON; anything else is serialised, and no
  // choice becomes null.
  const kept = typeof choice === 'string' ? choice : JSON.stringify(choice ?? null);
  const context = createContext({ localStorage: { getItem: () => kept } });
  runInContext(script, context);
  // Code runs in the same context each time, so a var declared in one call can be read in the
  // next.
  return (code: string) => runInContext(code, context);
}
const fixed = (zone: string) => ({ mode: 'fixed', zone });

/**
 * Serves both as devices and as fixed zones. Kolkata has a half-hour offset and no clock change,
 * and Auckland changes its clocks in the opposite seasons to Berlin and New York.
 */
const ZONES = ['Europe/Berlin', 'America/New_York', 'Asia/Kolkata', 'Pacific/Auckland'];

describe('without a fixed zone of its own the platform is left alone', () => {
  // The last column is fixed, not patched. Choosing the device's own zone counts as a choice, yet
  // needs no patch, while an unusable choice counts as none. 65 characters is one above the length
  // that valid accepts.
  it.each([
    ['no choice', undefined, false],
    ['automatic', { mode: 'auto', zone: 'Asia/Kolkata' }, false],
    ['no JSON', '{', false],
    ['an unknown zone', fixed('Mars/Olympus'), false],
    ['65 characters', fixed('E'.repeat(65)), false],
    ['the device’s own zone', fixed('Europe/Berlin'), true],
  ])('%s', (_, choice, isFixed) => {
    const run = page('Europe/Berlin', choice);
    // Spreading reads the device and zone getters and puts their values in a plain object of the
    // test's own realm.
    expect({ ...run('TOLVEK_CLOCK') }).toMatchObject({
      device: 'Europe/Berlin',
      zone: 'Europe/Berlin',
      fixed: isFixed,
      patched: false,
    });
    // A replaced Date would print its own source here instead.
    expect(run('String(Date)')).toContain('[native code]');
  });

  it('and its zone follows the device on a journey', () => {
    const run = page('Europe/Berlin');
    expect(run('TOLVEK_CLOCK.zone')).toBe('Europe/Berlin');
    process.env['TZ'] = 'America/New_York';
    // The zone name is kept for ten seconds, and the read above has just filled that cache. Moving
    // Date.now a minute ahead makes it stale; otherwise Berlin would be returned again. The
    // replacement reads the time through new Date(), so it does not call itself.
    run('Date.now = () => new Date().getTime() + 60000');
    expect(run('[TOLVEK_CLOCK.zone, TOLVEK_CLOCK.device].join()')).toBe('America/New_York,America/New_York');
  });
});

// A wall clock on the nights clocks change: [zone, fields, what the clock then shows, minutes ahead of UTC].
const NIGHTS: [string, string, string, number][] = [
  ['Europe/Berlin', '2026, 2, 29, 1, 59', '1:59', 60],
  ['Europe/Berlin', '2026, 2, 29, 2, 30', '3:30', 120],
  ['Europe/Berlin', '2026, 2, 29, 3, 0', '3:0', 120],
  ['Europe/Berlin', '2026, 9, 25, 1, 59', '1:59', 120],
  ['Europe/Berlin', '2026, 9, 25, 2, 30', '2:30', 60],
  ['Europe/Berlin', '2026, 9, 25, 3, 0', '3:0', 60],
  ['America/New_York', '2026, 2, 8, 2, 30', '3:30', -240],
  ['America/New_York', '2026, 10, 1, 1, 30', '1:30', -240],
  ['America/New_York', '2026, 10, 1, 2, 0', '2:0', -300],
  ['Asia/Kolkata', '2026, 2, 29, 2, 30', '2:30', 330],
  ['Pacific/Auckland', '2026, 8, 27, 2, 30', '3:30', 780],
  ['Pacific/Auckland', '2026, 3, 5, 2, 30', '2:30', 720],
];

describe('a fixed zone moves every local reading', () => {
  // In the night of 29 March Berlin skips from 2:00 to 3:00, so 2:30 does not exist: it must show
  // 3:30, at 120 minutes ahead of UTC.
  it.each(NIGHTS)('%s: new Date(%s) shows %s', (zone, fields, shown, ahead) => {
    for (const device of ZONES) {
      // A device already in the zone is not patched, and the check below would fail.
      if (device === zone) continue;
      const run = page(device, fixed(zone));
      expect(run('TOLVEK_CLOCK.patched')).toBe(true);
      run(`var d = new Date(${fields})`);
      expect(run('d.getHours() + ":" + d.getMinutes()')).toBe(shown);
      // getTimezoneOffset counts the other way round: 60 minutes ahead of UTC is -60.
      expect(run('d.getTimezoneOffset()')).toBe(-ahead);
      // The same by setting the clock of a date on that day.
      const [y, m, day, h, min] = fields.split(', ');
      // Noon may lie on the other side of the clock change. The setter must work out the offset
      // anew for the hour it sets, and so reach the same instant as the constructor.
      expect(run(`var e = new Date(${y}, ${m}, ${day}, 12); e.setHours(${h}, ${min}); +e === +d`)).toBe(true);
    }
  });

  // A step is 5 h 51 min 41 s, and 1500 of them cover a little over 366 days. As the step does not
  // divide a day evenly, the samples drift through the hours.
  it('reads as the platform would on a device in that zone, all year round', () => {
    const code = `
      var out = [], t = Date.UTC(2026, 0, 1);
      for (var i = 0; i < 1500; i++) {
        var d = new Date(t += 21101000);
        out.push([d.getFullYear(), d.getMonth(), d.getDate(), d.getDay(), d.getHours(), d.getMinutes(),
          d.getTimezoneOffset(), +new Date(d.getFullYear(), d.getMonth(), d.getDate() + 1), +new Date(String(d)),
          d.toDateString(), d.toLocaleString('en-GB')].join());
      }
      out.join('\\n')`;
    for (const zone of ZONES) {
      // The reference: no choice is stored, so the platform's own Date answers on a device set to
      // the zone.
      const there = page(zone)(code);
      for (const device of ['Europe/Berlin', 'America/New_York'])
        if (device !== zone) expect(page(device, fixed(zone))(code)).toBe(there);
    }
  });

  // Only texts without a zone are read on the fixed clock: 10:00 in Kolkata, 5:30 ahead, is 04:30
  // UTC, and midnight there falls on the evening before. A date alone in ISO form stays at UTC
  // midnight, and a text that names an offset keeps it.
  it.each([
    ['2026-10-04', '2026-10-04T00:00:00.000Z'],
    ['2026-10-04T10:00', '2026-10-04T04:30:00.000Z'],
    ['2026-10-04T10:00Z', '2026-10-04T10:00:00.000Z'],
    ['2026-10-04T10:00+02:00', '2026-10-04T08:00:00.000Z'],
    ['Sun Oct 04 2026', '2026-10-03T18:30:00.000Z'],
    ['Sun Oct 04 2026 10:00:00 GMT+0200 (Europe/Berlin)', '2026-10-04T08:00:00.000Z'],
  ])('parses %s', (text, iso) => {
    const run = page('Europe/Berlin', fixed('Asia/Kolkata'));
    expect(run(`new Date(${JSON.stringify(text)}).toISOString()`)).toBe(iso);
    // Date.parse and the constructor have to agree, since callers use either.
    expect(run(`new Date(Date.parse(${JSON.stringify(text)})).toISOString()`)).toBe(iso);
  });

  it('leaves instants, UTC and a caller’s own zone alone, and hands out the device’s clock', () => {
    const run = page('Europe/Berlin', fixed('UTC'));
    run('var d = new Date(Date.UTC(2026, 6, 1, 10, 5, 7))');
    expect(run('String(d)')).toBe('Wed Jul 01 2026 10:05:07 GMT+0000 (UTC)');
    expect(run('d.toISOString()')).toBe('2026-07-01T10:05:07.000Z');
    // The device getters are picked up before the patch, so 10:05 UTC still reads as 12:05,
    // Berlin's summer time.
    expect({ ...run('TOLVEK_CLOCK.deviceTime(+d)') }).toEqual({ hour: 12, minute: 5 });
    // The fixed zone only fills in a missing timeZone: 10:05:07 plus 5:30 gives 15:35:07.
    expect(run('d.toLocaleTimeString("en-GB", { timeZone: "Asia/Kolkata" })')).toBe('15:35:07');
    expect(run('new Intl.DateTimeFormat().resolvedOptions().timeZone')).toBe('UTC');
    expect(
      run('new Intl.DateTimeFormat("en", { timeZone: "Europe/Paris" }).resolvedOptions().timeZone'),
    ).toBe('Europe/Paris');
    // Holds because the replacement shares the prototype of the platform's formatter.
    expect(run('new Intl.DateTimeFormat() instanceof Intl.DateTimeFormat')).toBe(true);
    expect(run('typeof Date()')).toBe('string');
    expect(run('new Date(d) instanceof Date && +new Date(d) === +d')).toBe(true);
    // The constructor passes new.target on. Without it a subclass would get a plain Date and lose
    // its own methods.
    expect(run('class Day extends Date {} new Day(2026, 0, 1) instanceof Day')).toBe(true);
  });

  it('keeps invalid dates invalid', () => {
    const run = page('Europe/Berlin', fixed('Asia/Kolkata'));
    run('var d = new Date(NaN)');
    // An explicit undefined is one argument and gives NaN, whereas no argument at all means now.
    expect(
      run('[d.getHours(), d.getTimezoneOffset(), d.setHours(3), +new Date(undefined)].every(Number.isNaN)'),
    ).toBe(true);
    expect(run('String(d)')).toBe('Invalid Date');
    // Setting the year is the one way back from an invalid date: the missing time counts as zero,
    // which gives midnight on 1 January on the fixed zone's clock.
    expect(
      run('d.setFullYear(2026); [d.getFullYear(), d.getMonth(), d.getDate(), d.getHours()].join()'),
    ).toBe('2026,0,1,0');
  });
});
