// The notice that lies over every page while the product is closed, and an operator's pass through it.
export default {
  title: 'Tolvek is down for a bit',
  body: 'Nothing you have saved is affected. This page comes back on its own, so you can leave it open.',
  reason: 'Maintenance reason',
  passOn: 'Tolvek is closed to everybody else. Your pass holds here until {time}.',
  passLeave: 'Leave',
  soon: 'Back shortly.',
} as const;
