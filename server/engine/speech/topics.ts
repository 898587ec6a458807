// What people write about, by words of seven languages.

/** As whole words, tried in this order. */
export const TOPIC_WORDS = {
  work:
    'meetings?|mtg|clients?|customers?|boss|manager|team|colleagues?|stand-?ups?|1:1|reports?|deadlines?|invoices?|' +
    'proposals?|presentations?|deck|slides|projects?|sprints?|office|work|shift|e-?mails?|conference|workshops?|' +
    'stakeholders?|budget|contracts?|payroll|okrs?|kpis?|q[1-4]|eod|cob|eow|interviews?|candidates?|onboarding|' +
    'webinars?|board|besprechung|kunde|r[ée]union|reuni[óo]n|riunione|vergadering|spotkanie',
  study:
    'exams?|lectures?|class|classes|seminars?|tutorials?|study|studying|revise|revision|assignments?|essays?|homework|' +
    'thesis|modules?|courses?|labs?|uni|university|school|quiz|chapters?|textbook|semester|professor|klausur|' +
    'pr[üu]fung|vorlesung|examen|esame|tentamen|egzamin',
  home:
    'groceries|grocery|shopping|clean|cleaning|laundry|kitchen|rent|bills?|dentist|mum|mom|dad|family|kids|cook|' +
    'cooking|tidy|hoover|vacuum|car|parcel|bank|einkaufen|courses|compra|spesa|boodschappen|zakupy',
  health:
    'gym|run|running|walk|walking|yoga|workout|exercise|meds|medication|pills?|sleep|water|doctor|therapy|therapist|' +
    'physio|meditate|meditation|stretch|swim|arzt|m[ée]decin|m[ée]dico|dokter|lekarz',
} as const;
