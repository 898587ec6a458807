/*
 * Checks choreOf from outside, by whole phrases in seven languages. One group compares the minutes
 * that small things get, one expects no minutes for work that takes its time, and one compares
 * which calls need an office that is open. The phrases share words across the groups on purpose,
 * so they also hold the order in which the word lists are asked.
 */
import { expect, test } from 'vitest';
import { choreOf } from './chores.ts';

const minutes = (name: string) => choreOf(name).minutes;

/** English, German, Spanish, French, Italian, Dutch, Polish. */
test.each<[number, ...string[]]>([
  [
    5,
    'Take the bins out',
    'Müll rausbringen',
    'sacar la basura',
    "prévenir l'école",
    'buttare la spazzatura',
    'vuilnis buitenzetten',
    'wynieść śmieci',
  ],
  [
    10,
    'empty the dishwasher',
    'Spülmaschine ausräumen',
    'vaciar el lavavajillas',
    'vider le lave-vaisselle',
    'svuotare la lavastoviglie',
    'vaatwasser uitruimen',
    'rozładować zmywarkę',
  ],
  [
    15,
    'buy ibuprofen',
    'Anruf bei der Krankenkasse',
    'llamar a mamá',
    'acheter du Doliprane',
    'chiamare la mamma',
    'mama bellen',
    'zadzwonić do mamy',
  ],
  [
    30,
    'Drop the children at school',
    'Kinder um 8:30 zur Schule bringen',
    'acostar a los niños',
    "emmener les enfants à l'école",
    'portare i bambini a scuola',
    'kinderen naar school brengen',
    'położyć dzieci spać',
  ],
])('a small thing takes %i minutes in every language', (min, ...names) => {
  // Each name is compared together with its minutes, so a failure shows which phrase was misread.
  expect(names.map((name) => [name, minutes(name)])).toEqual(names.map((name) => [name, min]));
});

test('what is learned, written or built is no small thing', () => {
  // Some of these hold a small thing's words too: 'Buy a car' starts like shopping, and the report
  // is about rubbish. Work has to be recognised before either.
  const big = [
    'Study control systems',
    'Write the report on rubbish',
    'Buy a car',
    'Hausarbeit schreiben',
    'Réviser la chimie',
    'escribir la tesis',
    'verslag schrijven',
    'napisać wypracowanie',
  ];
  expect(big.filter((name) => minutes(name) !== undefined)).toEqual([]);
});

test('an office is told from somebody at home', () => {
  const offices = [
    'Call the insurance',
    'book a dentist appointment',
    'Finanzamt anrufen',
    'Termin beim Zahnarzt machen',
    'prendre rdv chez le dentiste',
    'llamar al banco',
    'chiamare la scuola',
    'de verzekering bellen',
    'umówić się do dentysty',
  ];
  // The last two name an office but are no calls, and the first ones are calls to somebody at
  // home. Neither half is enough alone.
  const others = [
    'Call mum',
    'Anna anrufen',
    'appeler maman',
    'mama bellen',
    'Pay the dentist',
    'text the school',
  ];
  // Filtering keeps the order, so this one comparison fails both for an office that is missed and
  // for another name that slips in.
  expect([...offices, ...others].filter((name) => choreOf(name).when === 'office')).toEqual(offices);
});
