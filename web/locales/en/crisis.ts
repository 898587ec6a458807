// The crisis help sheet.
export default {
  detectedMessage: 'That sounded like more than a planning problem. Here is who to call.',
  gettingHelpNow: 'Getting help now',
  howLocationWorks:
    "Worked out from your phone's language and the country your connection comes from. Country only, never a place: no map, no coordinates, no permission asked, and none of it stored. If it is wrong, change it.",
  immediateDanger: 'If you are in immediate danger, call the emergency number.',
  needHelpNow: 'Need help now?',
  noCheckedNumber:
    'Tolvek does not have a checked number for where you are, and it will not show you one it has not checked.',
  notACrisisService:
    "Tolvek is not a crisis service. These are other people's numbers, listed here so they are quick to reach.",
  somewhereElse: 'Somewhere else',
  thoughtsOfSuicide: 'If you are having thoughts of suicide',
  whereYouAre: 'Where you are',
} as const;
