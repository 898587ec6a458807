// The weather setting.
export default {
  note: "Your city, or your time zone's if you have not typed one, is sent to Tolvek, which asks Open-Meteo what the sky is doing there. Nothing else goes with it and nothing is kept.",
  off: 'Off',
  on: 'On',
  show: 'Weather where you are',
} as const;
