import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

export type BackofficeRoutes = {
  ShippingList: undefined;
  ShippingDetail: { id: number };
  GuidesList: undefined;
  GuideOutline: { guideid: number; title?: string };
  GuideContent: { level: number; id: number; guideid: number; title?: string; canEdit?: boolean };
  AppConfigMenu: undefined;
  AppConfigCategories: undefined;
  AppConfigList: { category?: string; categoryName?: string } | undefined;
  CustomerAccounts: undefined;
  CustomerAccountEdit: { id?: number; name?: string; mode?: 'new' } | undefined;
  CustomerAccountSettings: { id: number; name?: string };
  AirtimeMenu: undefined;
  AirtimeCustomers: undefined;
  AirtimeRefills: undefined;
  AirtimeDashboard: { customerid: number; name?: string };
  AirtimeScripts: undefined;
  ArticlesMenu: undefined;
  ArticleCategories: undefined;
  ArticlesList: { category?: number; categoryName?: string } | undefined;
  ArticlePackages: undefined;
  ArticlePackageDetail: { id: number; name?: string };
};

export const backofficeRoutes: RouteTable<BackofficeRoutes> = {
  ShippingList: { soon: 'Shipments' },
  ShippingDetail: { soon: 'Shipment' },
  GuidesList: { soon: 'Manuals' },
  GuideOutline: { soon: 'Manual' },
  GuideContent: { soon: 'Manual' },
  AppConfigMenu: { soon: 'App Config' },
  AppConfigCategories: { soon: 'Configuration categories' },
  AppConfigList: { soon: 'All settings' },
  CustomerAccounts: { soon: 'Customers' },
  CustomerAccountEdit: { soon: 'Customer', options: fromBelow },
  CustomerAccountSettings: { soon: 'Settings' },
  AirtimeMenu: { soon: 'Airtime' },
  AirtimeCustomers: { soon: 'Customers' },
  AirtimeRefills: { soon: 'Refills to execute' },
  AirtimeDashboard: { soon: 'Airtime' },
  AirtimeScripts: { soon: 'Refill scripts' },
  ArticlesMenu: { soon: 'Articles Manager' },
  ArticleCategories: { soon: 'Categories' },
  ArticlesList: { soon: 'Articles' },
  ArticlePackages: { soon: 'Packages' },
  ArticlePackageDetail: { soon: 'Packages' },
};
