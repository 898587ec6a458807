// Orders that everybody gives in the same few words, in the languages that have a table. They are too short to be heard by
// their neighbours, and a thing that is to go must not come twice.

interface Orders {
  /** With the thing before or behind it. */
  drop: RegExp;
  undo: RegExp;
  light: RegExp;
  off: RegExp;
}

const ORDERS: Record<string, Orders> = {
  de: {
    drop: /^(?:bitte )?(?:lösch|loesch|entfern)e? | (?:löschen|loeschen|entfernen)$/,
    undo: /^(?:mach(?:e)? (?:das|es) )?(?:rückgängig|rueckgängig|zurück)(?: machen)?$|^undo$/,
    light:
      /^(?:bitte )?(?:mach(?:e)? (?:mir )?(?:heute|den tag|meinen tag) (?:leichter|einfacher)|entlaste mich heute)$/,
    off: /^(?:ich hab(?:e)? )?heute frei$|^heute (?:ist|hab ich) frei$/,
  },
  es: {
    drop: /^(?:borra|elimina|quita|suprime)r? /,
    undo: /^(?:deshaz(?:lo)?|deshacer|undo)$/,
    light:
      /^haz (?:el día(?: de hoy)?|mi día|hoy) más (?:ligero|fácil|suave|llevadero)$|^(?:aligera|alivia)(?:me)? (?:el día|mi día|hoy)$/,
    off: /^(?:hoy (?:libro|tengo libre|libre|no trabajo)|tengo (?:el día )?libre hoy)$/,
  },
  fr: {
    drop: /^(?:supprime|enlève|enleve|retire|efface)r? /,
    undo: /^(?:annule(?:r)?|annule ça|défaire|defaire|undo)$/,
    light:
      /^(?:allège|allege|alléger|alleger|simplifie) (?:ma journée|aujourd'hui|la journée)$|^rends? (?:ma journée|la journée|aujourd'hui) plus (?:légère?|facile|simple)$/,
    off: /^(?:(?:je suis )?en congé aujourd'hui|congé aujourd'hui|aujourd'hui (?:je suis )?(?:en congé|libre|off))$/,
  },
  it: {
    drop: /^(?:cancella|elimina|togli|rimuovi) /,
    undo: /^(?:annulla|undo)$/,
    light:
      /^(?:alleggerisci|rendi più leggera) (?:la giornata|la mia giornata|oggi)$|^rendi (?:oggi|la giornata) più (?:leggera|facile|semplice|leggero)$/,
    off: /^(?:oggi (?:sono libera|sono libero|libera|libero|riposo)|oggi ho (?:il giorno )?libero)$/,
  },
  nl: {
    drop: /^(?:verwijder|schrap) | (?:verwijderen|schrappen)$/,
    undo: /^(?:maak (?:dat|het) )?ongedaan(?: maken)?$|^undo$/,
    light: /^maak (?:vandaag|mijn dag|de dag) (?:lichter|makkelijker|rustiger)$/,
    off: /^(?:vandaag (?:vrij|ben ik vrij|heb ik vrij)|ik (?:ben|heb) vandaag vrij)$/,
  },
  pl: {
    drop: /^(?:usuń|usun|skasuj|wykreśl|wykresl|wyrzuć) /,
    undo: /^(?:cofnij|undo)(?: to| ostatnie)?$/,
    light: /^odciąż mnie(?: dzisiaj| dziś)?$|^ułatw (?:mi )?(?:dzisiaj|dziś|dzisiejszy dzień)$/,
    off: /^(?:mam )?(?:dzisiaj|dziś) (?:mam )?wolne$|^mam wolne (?:dzisiaj|dziś)$/,
  },
};

export type Plainly = keyof Orders;

/** What such an order wants; nothing for all else. */
export function orderIn(said: string, language: string): Plainly | undefined {
  const text = said
    .toLowerCase()
    .replace(/’/g, "'")
    .replace(/[\s.!]+$/, '')
    .trim();
  const orders = ORDERS[language];
  return orders && (['undo', 'light', 'off', 'drop'] as const).find((one) => orders[one].test(text));
}
