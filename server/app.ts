// The server as one function from request to response: what every request passes and every answer carries, then
// the families of routes, then the site's own files.
import { isIP } from 'node:net';
import { type Context, Hono, type MiddlewareHandler } from 'hono';
import { accessRoutes } from './accounts/access.ts';
import { accountRoutes } from './accounts/account.ts';
import { ageRoutes } from './accounts/age.ts';
import { authRoutes } from './accounts/auth.ts';
import { CHECK_ORIGIN } from './accounts/bot-check.ts';
import { consentRoutes } from './accounts/consent.ts';
import { rewardRoutes } from './accounts/rewards.ts';
import { sessionRoutes } from './accounts/session.ts';
import { stateRoutes } from './accounts/state.ts';
import { usageRoutes } from './accounts/usage.ts';
import { liveRoutes } from './base/live.ts';
import { maintenanceGate, maintenanceRoutes } from './base/maintenance.ts';
import { notFound, Refusal } from './base/refusal.ts';
import { Routes, refuse } from './base/route.ts';
import type { Services } from './base/services.ts';
import { connectionRoutes } from './calendars/connections.ts';
import { feedRoutes } from './calendars/feeds.ts';
import { chatRoutes } from './chat/chat-routes.ts';
import { noticeRoutes } from './chat/notices.ts';
import { sessionCheckRoutes } from './chat/session-checks.ts';
import { doorRoutes } from './inbox/doors.ts';
import { keyRoutes } from './inbox/keys.ts';
import { waitingRoutes } from './inbox/waiting.ts';
import { aiRoutes } from './model/ai-routes.ts';
import { engineRoutes } from './model/engine-routes.ts';
import { photoRoutes } from './model/photo-routes.ts';
import { buddyRoutes } from './people/buddies.ts';
import { challengeRoutes } from './people/challenge-routes.ts';
import { dailyRoutes } from './people/daily.ts';
import { planRoutes } from './people/plan-routes.ts';
import { reportRoutes } from './people/reports.ts';
import { nudgeRoutes } from './push/nudges.ts';
import { pushRoutes } from './push/push.ts';
import { reminderRoutes } from './push/reminders.ts';
import { deviceRoutes } from './site/devices.ts';
import { linkRoutes } from './site/links.ts';
import { siteMiddleware } from './site/middleware.ts';
import { placeRoutes } from './site/places.ts';
import { publishedLanguages, site, sitePaths } from './site/site.ts';
import { statusRoutes } from './site/status.ts';

/** `pages` is the folder of the built site. `first` adds what is to come before everything else. */
export function createApp(services: Services, pages: string, first?: (app: Hono) => void): Hono {
  const app = new Hono();
  app.onError((fault, c) => refuse(c, services, fault));
  app.use(carried(services));
  first?.(app);
  app.use(ownHost(services));
  app.options('/api/*', (c) => c.body(null, 204));
  app.use('/api/*', maintenanceGate(services));

  const routes = new Routes(app, services);
  maintenanceRoutes(routes, services);
  statusRoutes(routes, services);
  linkRoutes(routes, services);
  placeRoutes(routes, services, publishedLanguages(pages));
  deviceRoutes(routes, services);
  authRoutes(routes, services);
  accountRoutes(routes, services);
  consentRoutes(routes, services);
  ageRoutes(routes, services);
  accessRoutes(routes, services);
  rewardRoutes(routes, services);
  usageRoutes(routes, services);
  stateRoutes(routes, services);
  liveRoutes(routes, services);
  sessionRoutes(routes, services);
  const push = pushRoutes(routes, services);
  reminderRoutes(routes, services, push);
  nudgeRoutes(routes, services, push);
  buddyRoutes(routes, services);
  planRoutes(routes, services);
  reportRoutes(routes, services);
  dailyRoutes(routes, services);
  challengeRoutes(routes, services);
  chatRoutes(routes, services);
  sessionCheckRoutes(routes, services);
  noticeRoutes(routes, services);
  feedRoutes(routes, services);
  waitingRoutes(routes, services);
  keyRoutes(routes, services);
  doorRoutes(routes, services);
  connectionRoutes(routes, services);
  engineRoutes(routes, services);
  aiRoutes(routes, services);
  photoRoutes(routes, services);
  app.all('/api/*', () => {
    throw notFound();
  });

  const middleware = siteMiddleware(sitePaths(pages), services.clock.now);
  app.use(async (c, next) => {
    // The server is its own API here, and asks it without a network.
    const answer = await middleware(c.req.raw, async (path, { headers }) =>
      app.request(path, { headers }, c.env),
    );
    return answer ?? next();
  });
  app.route('/', site(pages, services.settings.turnstile && CHECK_ORIGIN, pageConfig(services)));
  return app;
}

/** What pages are told of the settings. No address of a service, and no key. */
const pageConfig =
  ({ settings }: Services) =>
  (): string =>
    settings.model ? `\nTOLVEK_MODEL=true;TOLVEK_TRAINING=${settings.training};` : '';

/** What every answer carries, refusals included. */
function carried(services: Services): MiddlewareHandler {
  return async (c, next) => {
    await next();
    c.header('X-Tolvek-Build', services.instead.build ?? services.build);
    // Devices tell by it how wrong their own clock is.
    c.header('Date', new Date(services.clock.now()).toUTCString());
    const origin = c.req.header('origin');
    if (!origin || !c.req.path.startsWith('/api/')) return;
    // The origin is named because a beacon comes with credentials; there are no cookies that this could open.
    c.header('Vary', 'Origin', { append: true });
    if (origin !== services.site && !services.settings.origins.includes(origin)) return;
    c.header('Access-Control-Allow-Origin', origin);
    c.header('Access-Control-Allow-Credentials', 'true');
    c.header('Access-Control-Expose-Headers', 'X-Tolvek-Build, Retry-After');
    if (c.req.method !== 'OPTIONS') return;
    c.header('Access-Control-Allow-Methods', 'GET, POST, PUT, DELETE');
    c.header('Access-Control-Allow-Headers', 'Content-Type, Authorization, X-Tolvek-Pass');
    c.header('Access-Control-Max-Age', '600');
  };
}

/**
 * Any page on the web can point a name of its own at this machine and so reach it as if it were its own server.
 * An address in numbers cannot be borrowed like that.
 */
function ownHost(services: Services): MiddlewareHandler {
  const nameOf = (c: Context) => {
    const host = c.req.header('host');
    return host ? host.replace(/:\d+$/, '').replace(/^\[|\]$/g, '') : new URL(c.req.url).hostname;
  };
  return async (c, next) => {
    const name = nameOf(c).toLowerCase();
    const isOwn = isIP(name) || name === 'localhost' || name === services.settings.host;
    if (!isOwn && name !== new URL(services.site).hostname) throw new Refusal(421, 'v2.server.wrongHost');
    await next();
  };
}
