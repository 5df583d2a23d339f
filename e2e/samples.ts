/** What a route is opened with by the walk of the Android bundle and by `npm run shots`. */
import type { PlainRoute, RootRoutes, RouteName, ScreenName, TabRoutes } from '@/core/navigation/navigation';

import { dayText } from '../demo_server/world/clock';
import { DAY } from '../demo_server/world/days';

interface Sample<Params> {
  params?: Params;
  /** Whose data the parameters name, or who alone sees the screen, where that isn't "demo". */
  user?: string;
}

/** A route that can't do without parameters doesn't compile without a sample. */
type Samples = { [Name in Exclude<RouteName, PlainRoute>]: Sample<RootRoutes[Name]> & { params: object } } & {
  [Name in ScreenName]?: Sample<(RootRoutes & TabRoutes)[Name]>;
};

/** The demonstration's vehicles with every fitting, and one that is on the road at the start. */
const taxi = { vindex: 101 };
const parked = { vindex: 106 };
const driving = { vindex: 108 };
/** Of "partner": a customer, his first invoice, and a bank. */
const billed = { customerId: 100, customerName: 'Demo Fleet', currency: 'XAF' };
const invoice = { id: 310_001 };
const bank = { bankid: 51, name: 'Banque du Wouri' };
/** The demonstration has a first record of most kinds. */
const FIRST = 1;

export function sampleOf(route: string, now: number): Sample<object | undefined> {
  const yesterday = { date1: dayText(now - DAY), date2: dayText(now - DAY) };
  const samples: Samples = {
    AccountSwitch: { user: 'partner' },
    Alerts: { user: 'public' },

    VehicleDetail: { params: driving },
    RealTime: { params: driving },
    Pursuit: { params: driving },

    VehicleEdit: { params: taxi },
    VehicleCommands: { params: parked },
    CentralLock: { params: parked },
    TracePlayback: { params: { ...taxi, ...yesterday } },
    Playback: { params: { ...taxi, ...yesterday } },
    Trips: { params: taxi },

    VehicleCamera: { params: taxi },
    CameraAdas: { params: taxi },
    CameraPlayback: { params: taxi },
    CameraFiles: { params: taxi },

    ReportParams: { params: { reportId: 'StartStopDetails' } },
    ReportView: { params: { reportId: 'StartStopDetails', params: { ...yesterday, vs: [taxi.vindex] } } },

    FuelVehicle: { params: taxi },
    IotObject: { params: { ...taxi, key: '101.tank' } },
    IotModel: { params: { model: 'SL-200' } },

    DeviceSetupWizard: { params: taxi },
    DeviceProfileDetail: { params: { id: FIRST } },

    ChatConversation: { params: { userid: 100, subuserid: 8 } },
    ChatGroupInfo: { params: { groupId: FIRST } },

    GuardPatrolRun: { user: 'guard' },
    GuardIncidentEdit: { user: 'guard' },
    GuardInstructions: { user: 'guard' },
    GuardSync: { user: 'guard' },
    GuardHome: { user: 'guard' },
    GuardPatrols: { user: 'guard' },
    GuardLogbook: { user: 'guard' },
    GuardMore: { user: 'guard' },

    OrganizerFlow: { params: { feedbackId: 100_139 } },
    OrganizerTaskDetail: { params: { id: FIRST } },

    CustomerDetail: { user: 'partner', params: billed },
    InvoicesList: { user: 'partner', params: billed },
    InvoiceDetail: { user: 'partner', params: invoice },
    InvoiceEdit: { user: 'partner', params: invoice },
    PaymentsList: { user: 'partner', params: billed },
    SettledInvoices: { user: 'partner', params: { date1: dayText(now - 30 * DAY), date2: dayText(now) } },
    BankOperations: { user: 'partner', params: bank },
    BankSynthesis: { user: 'partner', params: bank },
    CommercialActions: { user: 'partner', params: billed },
    CyclicSettings: { user: 'partner', params: billed },

    Monitoring: { user: 'admin', params: { accountId: 100 } },
    DeviceDiagnostic: { params: taxi },

    ShippingDetail: { params: { id: 100_024 } },
    GuideOutline: { user: 'admin', params: { guideid: FIRST } },
    GuideContent: { user: 'admin', params: { level: 'chapter', id: FIRST, guideid: FIRST } },
    CustomerAccounts: { user: 'admin' },
    CustomerAccountEdit: { user: 'admin', params: { id: 100 } },
    CustomerAccountSettings: { user: 'admin', params: { id: 100 } },
    AirtimeDashboard: { user: 'admin', params: { customerid: 100 } },
    ArticlePackageDetail: { user: 'admin', params: { id: FIRST } },
  };
  return samples[route as ScreenName] ?? {};
}
