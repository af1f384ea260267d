/** The old page names that the core's menus and older data still use, in lower case. */
export const LEGACY_PAGE_TO_ROUTE: ReadonlyMap<string, string> = new Map([
  ['index.html', '/'],
  ['index1.html', '/'],
  ['businessstatus.html', '/'],
  ['userlogin.html', '/login'],
  ['ftlogin.html', '/ftlogin'],
  ['forgotpassword.html', '/forgot-password'],
  ['switchcompany.html', '/switch-company'],
  ['viewparties.html', '/parties'],
  ['newcontact.html', '/parties/new'],
  ['newpartygroup.html', '/parties/groups'],
  ['paymentreminder.html', '/parties/payment-reminder'],
  ['viewitems.html', '/items'],
  ['newitems.html', '/items/new'],
  ['newitemunit.html', '/items/units/new'],
  ['additemunit.html', '/items/units/add'],
  ['newitemunitmapping.html', '/items/units/mapping/new'],
  ['salereport.html', '/sale/invoices'],
  ['viewestimate.html', '/sale/estimates'],
  ['vieworderform.html', '/orders'],
  ['viewdeliverychallan.html', '/sale/delivery-challan'],
  ['purchasereport.html', '/purchase/bills'],
  ['viewexpenselist.html', '/expenses'],
  ['viewincomelist.html', '/other-income'],
  ['viewbankaccount.html', '/cash-bank/bank-accounts'],
  ['newbankaccount.html', '/cash-bank/bank-accounts/new'],
  ['viewcashinhand.html', '/cash-bank/cash-in-hand'],
  ['viewopencheques.html', '/cash-bank/cheques'],
  ['transfercheque.html', '/cash-bank/cheques/transfer'],
  ['viewloanaccount.html', '/cash-bank/loan-accounts'],
  ['viewaccountadjustment.html', '/cash-bank/account-adjustment'],
  ['newaccountadjustment.html', '/cash-bank/account-adjustment/new'],
  ['viewreports.html', '/reports'],
  ['customreport.html', '/reports/custom'],
  ['balancesheet.html', '/reports/balance-sheet'],
  ['bankstatement.html', '/reports/bank-statement'],
  ['discountreport.html', '/reports/discount'],
  ['expensereport.html', '/reports/expense'],
  ['loanstatement.html', '/reports/loan-statement'],
  ['expensecategoryreport.html', '/reports/expense-category'],
  ['expensegraphreport.html', '/reports/expense-graph'],
  ['expenseitemreport.html', '/reports/expense-item'],
  ['gstr1report.html', '/reports/gstr1'],
  ['gstr2report.html', '/reports/gstr2'],
  ['gstr3report.html', '/reports/gstr3'],
  ['gstr4report.html', '/reports/gstr4'],
  ['gstr9report.html', '/reports/gstr9'],
  ['gstr9areport.html', '/reports/gstr9a'],
  ['incomecategoryreport.html', '/reports/income-category'],
  ['incomeitemreport.html', '/reports/income-item'],
  ['incomereport.html', '/reports/other-income'],
  ['itemcategorysalepurchasereport.html', '/reports/item-category-sale-purchase'],
  ['itemdetailreport.html', '/reports/item-detail'],
  ['itemreportbyparty.html', '/reports/item-by-party'],
  ['itemstocktrackingreport.html', '/reports/item-batch'],
  ['itemwiseprofitandloss.html', '/reports/item-wise-profit-loss'],
  ['lowstocksummaryreport.html', '/reports/low-stock-summary'],
  ['orderitemreport.html', '/reports/order-item'],
  ['ordertxnreport.html', '/reports/order-txn'],
  ['partygroupsalepurchasereport.html', '/reports/party-group-sale-purchase'],
  ['partyreport.html', '/reports/party'],
  ['partyreportbyitem.html', '/reports/party-by-item'],
  ['profitandlossreport.html', '/reports/profit-and-loss'],
  ['salepurchasereportbyparty.html', '/reports/sale-purchase-by-party'],
  ['salegraphreport.html', '/reports/sale-graph'],
  ['serialnumberreport.html', '/reports/serial-number'],
  ['stockdetailreport.html', '/reports/stock-detail'],
  ['stocksummaryreport.html', '/reports/stock-summary'],
  ['stocksummarybyitemcategory.html', '/reports/stock-summary-by-item-category'],
  ['taxratereport.html', '/reports/tax-rate'],
  ['taxreport.html', '/reports/tax'],
  ['settings.html', '/settings'],
  ['closebook.html', '/utilities/close-book'],
  ['searchresults.html', '/search'],
  ['shortcuts.html', '/shortcuts'],
  ['referandearn.html', '/more/refer-and-earn'],
  ['ratingpage.html', '/more/rating'],
  ['requestademo.html', '/more/request-a-demo'],
  ['viewprintcenter', '/print-center'],
  ['mystore.html', '/online-store'],
  ['myonlinestore.html', '/online-store'],
  ['viewsync.html', '/sync'],
  ['db.html', '/debug/db'],
  ['dumpdb.html', '/debug/dump-db'],
]);

/** Appends the parameters to the route's own. */
function appendQuery(route: string, parameters: URLSearchParams): string {
  if (parameters.size === 0) return route;
  return `${route}${route.includes('?') ? '&' : '?'}${parameters}`;
}

/** The route of an old page address, with its query carried over. */
export function legacyUrlToRoute(url: string): string | undefined {
  const [path = '', query] = url.split('?');
  const pageName = path.slice(Math.max(path.lastIndexOf('/'), path.lastIndexOf('\\')) + 1);
  const parameters = new URLSearchParams(query);
  let route: string | undefined;
  const redirectTo = parameters.get('redirectTo');
  if (redirectTo) {
    parameters.delete('redirectTo');
    route = legacyUrlToRoute(redirectTo);
  }
  route ??= LEGACY_PAGE_TO_ROUTE.get(pageName.trim().toLowerCase());
  return route && appendQuery(route, parameters);
}
