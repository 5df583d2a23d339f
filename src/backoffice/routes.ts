/*
 * Declares which parameters each back office screen takes and how its code is found. The type and
 * the table share their keys: a screen reads its parameters through the type, while navigation
 * takes the component and its look from the table. Screens are imported on demand, so the table
 * itself pulls in none of their code. The looks come from the kit and are shared by the screens of
 * one area.
 */
import { fromBelow, type RouteTable } from '@/core/navigation/route_table';

import type { GuideLevel } from './api/guides';
import { AIRTIME, ARTICLES, CONFIG, CUSTOMERS, MANUALS } from './kit';

/**
 * Undefined stands for a screen without parameters. Where it is joined to an object, the screen
 * can be opened with or without them. These must be a type and not an interface if they are to
 * pass where an index signature is asked for.
 */
export type BackofficeRoutes = {
  ArticlesMenu: undefined;
  ArticleCategories: undefined;
  /**
   * Both fields are optional, so the list can be opened without a category.
   */
  ArticlesList: { category?: number; categoryName?: string } | undefined;
  ArticlePackages: undefined;
  ArticlePackageDetail: { id: number; name?: string };
  ShippingList: undefined;
  ShippingDetail: { id: number };
  GuidesList: undefined;
  /**
   * The title is optional, and the outline screen puts a general heading in its place when it is
   * absent.
   */
  GuideOutline: { guideid: number; title?: string };
  /** `chapterid` and `titleid` say what holds the entry. */
  GuideContent: {
    /**
     * Needed along with the id, because a chapter, a title and a subtitle can have the same one.
     */
    level: GuideLevel;
    id: number;
    guideid: number;
    /**
     * Left out by a link that doesn't know the place. The content screen then relies on the loaded
     * record, and offers no editing if that doesn't tell either.
     */
    chapterid?: number;
    titleid?: number;
    /**
     * Stands in the header until the entry is loaded, after which the entry's own title is used.
     */
    title?: string;
  };
  AppConfigMenu: undefined;
  AppConfigCategories: undefined;
  AppConfigList: { category?: string } | undefined;
  CustomerAccounts: undefined;
  /** Without an id a new account. */
  CustomerAccountEdit: { id?: number; name?: string } | undefined;
  CustomerAccountSettings: { id: number; name?: string };
  AirtimeMenu: undefined;
  AirtimeCustomers: undefined;
  AirtimeRefills: undefined;
  AirtimeDashboard: { customerid: number; name?: string };
  AirtimeScripts: undefined;
};

/**
 * A new screen needs an entry here and one in BackofficeRoutes under the same name. The two
 * shipping screens name no look, and the account editor alone has options.
 */
export const backofficeRoutes: RouteTable<BackofficeRoutes> = {
  ArticlesMenu: {
    look: ARTICLES,
    // The import runs when load is called, and then picks the component out of the module by its
    // exported name. Renaming that export means changing it here too.
    load: () => import('./articles/menu/articles_menu_screen').then((m) => m.ArticlesMenuScreen),
  },
  ArticleCategories: {
    look: ARTICLES,
    load: () => import('./articles/categories/article_categories_screen').then((m) => m.ArticleCategoriesScreen),
  },
  ArticlesList: {
    look: ARTICLES,
    load: () => import('./articles/list/articles_list_screen').then((m) => m.ArticlesListScreen),
  },
  ArticlePackages: {
    look: ARTICLES,
    load: () => import('./articles/packages/article_packages_screen').then((m) => m.ArticlePackagesScreen),
  },
  ArticlePackageDetail: {
    look: ARTICLES,
    load: () => import('./articles/package/article_package_detail_screen').then((m) => m.ArticlePackageDetailScreen),
  },
  ShippingList: { load: () => import('./shipping/shipping_list_screen').then((m) => m.ShippingListScreen) },
  ShippingDetail: { load: () => import('./shipping/shipping_detail_screen').then((m) => m.ShippingDetailScreen) },
  GuidesList: {
    look: MANUALS,
    // The three manual screens build on each other: the list opens an outline with guideid, and
    // the outline opens an entry with guideid, level and id.
    load: () => import('./manuals/list/guides_list_screen').then((m) => m.GuidesListScreen),
  },
  GuideOutline: {
    look: MANUALS,
    load: () => import('./manuals/outline/guide_outline_screen').then((m) => m.GuideOutlineScreen),
  },
  GuideContent: {
    look: MANUALS,
    load: () => import('./manuals/content/guide_content_screen').then((m) => m.GuideContentScreen),
  },
  AppConfigMenu: {
    look: CONFIG,
    load: () => import('./app_config/menu/app_config_menu_screen').then((m) => m.AppConfigMenuScreen),
  },
  AppConfigCategories: {
    look: CONFIG,
    load: () => import('./app_config/categories/app_config_categories_screen').then((m) => m.AppConfigCategoriesScreen),
  },
  AppConfigList: {
    look: CONFIG,
    load: () => import('./app_config/entries/app_config_list_screen').then((m) => m.AppConfigListScreen),
  },
  CustomerAccounts: {
    look: CUSTOMERS,
    load: () => import('./customers/list/customer_accounts_screen').then((m) => m.CustomerAccountsScreen),
  },
  CustomerAccountEdit: {
    look: CUSTOMERS,
    load: () => import('./customers/editor/customer_account_edit_screen').then((m) => m.CustomerAccountEditScreen),
    options: fromBelow,
  },
  CustomerAccountSettings: {
    look: CUSTOMERS,
    // The path must remain a literal string, as the bundler resolves imports when it builds.
    load: () =>
      import('./customers/settings/customer_account_settings_screen').then((m) => m.CustomerAccountSettingsScreen),
  },
  AirtimeMenu: {
    look: AIRTIME,
    load: () => import('./airtime/menu/airtime_menu_screen').then((m) => m.AirtimeMenuScreen),
  },
  AirtimeCustomers: {
    look: AIRTIME,
    load: () => import('./airtime/customers/airtime_customers_screen').then((m) => m.AirtimeCustomersScreen),
  },
  AirtimeRefills: {
    look: AIRTIME,
    load: () => import('./airtime/refills/airtime_refills_screen').then((m) => m.AirtimeRefillsScreen),
  },
  AirtimeDashboard: {
    look: AIRTIME,
    load: () => import('./airtime/dashboard/airtime_dashboard_screen').then((m) => m.AirtimeDashboardScreen),
  },
  AirtimeScripts: {
    look: AIRTIME,
    load: () => import('./airtime/scripts/airtime_scripts_screen').then((m) => m.AirtimeScriptsScreen),
  },
};
