import type { Rule } from './rule.ts';

export const DE: readonly Rule[] = [
  [/ hat angerufen termin (?:erst|jetzt|ist) /, ':put'],
  [/^(?:die )?(?:einleitung|gliederung|hälfte) (?:von|vom) .* (?:steht|fertig)$/, ':some'],
  [/\bkann .*(?:morgen|übermorgen|\S+tag) warten$/, ':put'],
  [/^(?!.* (?:aus|abgesagt)\b).* (?:hat|ist|war|hatte) (?:\S+ ){0,3}(?:zu|geschlossen)$/, ':notnow'],
  [
    /^(?:hab|bin|war)e? ich (?:eigentlich |heute |denn |schon )*(?:(?:die|den|das|der|beim?|zum|zur|meinen?) |(?<=schon )(?!ge|be|er|über|ab|an|ein|auf|läng|lang|vor|ver|auch|mal|mit|alles)\S+ \S)/,
    ':ask',
  ],
  [
    /^(?:ich )?hab(?:e)? (?:grad |gerade |eben |schon |vorhin )?mit .* (?:telefoniert|gesprochen|geredet)$/,
    ':done',
  ],
  [/^kann ich .* (?:morgen|übermorgen|\S+tag) machen$/, ':put'],
  [/\bnoch nicht (?:fertig|erledigt|gemacht|geschafft|durch)$/, ':keep'],
  [/\b(?:verlängerung|aufschub)\b.* (?:abgabe|bis) |^(?:die )?(?:frist|abgabe|deadline) /, ':due'],
  [
    /^(?:verschieb|verleg|schieb)e? | (?:verschieben|verlegen)$|\b(?:ist|sind|geht|beginnt|fängt) (?:jetzt|nun|doch) (?!nicht|kein|fertig|erledigt)/,
    ':put',
  ],
  [
    /^(?:bitte )?(?:lösch|loesch|entfern|streich)e? | (?:löschen|loeschen|entfernen|streichen)$|^vergiss (?!nicht)/,
    ':gone',
  ],
  [/\bbleibt? (?:so|wie (?:es|sie|er) ist|stehen|drin)$/, ':keep'],
  [
    /\bkann (?:noch |ruhig )?warten$|\b(?:keine kraft|keine energie|keinen nerv|keine lust) (?:für|auf) /,
    ':notnow',
  ],
  [/^endlich .* (?:fertig|gemacht|erledigt|geschafft|geschrieben)$/, ':done'],
  [
    /^(?!.*\b(?:hälfte|halbe?|fast|beinahe|teil|nicht|seiten?|kapitel|einleitung)\b).*\bist (?:(?!\S*(?:storb|zog|komm|gang|fahr|word|fall|wes|blieb|lauf|flog|flüchtet|stürzt|platzt|rannt|eröffnet|stieg))\S*ge\S+(?:t|en)|durch)$/,
    ':done',
  ],
  [
    /^(?:meine )?(?:schicht|dienst) (?:abgegeben|getauscht|verschenkt)$|^(?:hab(?:e)? )?(?:meine |den )?(?:schicht|dienst) abgegeben$/,
    ':gone',
  ],
  [/\b(?:lass|lasse) ich (?:heute|für heute|sein)(?: sein)?$|\bheute nicht$/, ':notnow'],
  [/\bverlängert$/, ':due'],
  [/ (?:ruf|mach|schreib|besuch)e? ich (?:doch )?nicht(?: an)?$/, ':gone'],
  [/^\S+ (?:morgen|übermorgen)$/, ':put'],
  [
    /(?:stunden?|std|minuten|min) (?:später|früher|eher)(?: (?:ins?|zu[mr]?) \S+)?$|\bbitte auf (?:nächsten |den )?\S+$/,
    ':put',
  ],
];
