// What stands between the head and the foot of a site: sections of the papers, reviews, and the pages that fans
// have made.
#pragma once

#include "phone/goggle/browser.h"

namespace game::goggle::web {

double draw(Browser&, Group& content, double y, double width, const BrowserPage&); // y below it

// The web sites, each with a home and inner pages.
double fanthread(Browser&, Group& content, double y, double width, const BrowserPage&);
double ticketbooth(Browser&, Group& content, double y, double width, const BrowserPage&);
double streamstats(Browser&, Group& content, double y, double width, const BrowserPage&);
double versed(Browser&, Group& content, double y, double width, const BrowserPage&);

double heading(Group& content, double y, const std::string& text, Color color = look::INK);

} // namespace game::goggle::web
