// Charts and figures of the statistics pages, drawn into the caller's group at the caller's coordinates.
//
//     statkit::Range range = statkit::weeks("stats");
//     std::vector<statkit::StatsPoint> history = statkit::history(db(), who(), range.weeks);
//     y += statkit::range(content, 0, y, width, "stats", [this](auto) { redraw(); });
//     double inside = statkit::card(content, 0, y, width, 190, "STREAMS");
//     statkit::line(content, 14, inside, width - 28, 120, streams, {.labels = {"12 weeks ago", "now"}});
#pragma once

#include "core/game.h"
#include "ui/theme.h"

#include <functional>
#include <map>
#include <string>
#include <utility>
#include <vector>

namespace game::ui::statkit {

using Format = std::function<std::string(double value)>;

// ---- figures and cards

struct Delta {
    std::string text; // "+10%", "-4.5%", "+1K", or "—" where nothing changed
    Color color;
};
struct DeltaOptions {
    bool absolute = false; // the difference itself, not its share
    bool inverse = false;  // less is better
};
Delta delta(double now, std::optional<double> before, const DeltaOptions& options = {});

struct FigureOptions {
    Color accent = theme::color::text; // of the value
    std::optional<Delta> delta;
    std::string note; // right of the delta
};
// A card with one figure, usually two side by side and 84 high. Answers `h`.
double figure(Group& parent, double x, double y, double w, double h, const std::string& title,
              const std::string& value, const FigureOptions& options = {});

double card(Group& parent, double x, double y, double w, double h,
            const std::string& title = "");                       // y of its content
double section(Group& parent, double y, const std::string& text); // y below it

// ---- charts; values run from the oldest to the newest

using Labels = std::pair<std::string, std::string>; // under the left and the right end

struct LineOptions {
    Color color = theme::color::accent;
    Color ground = theme::color::surfaceRaised; // of the card it stands on
    std::string empty = "No data yet";
    Labels labels;
    bool scrub = true;                            // a finger shows single values
    Format format;                                // of a shown value; numbers::short_
    std::function<std::string(size_t i)> labelOf; // what stands behind it, such as its week
    bool baseline = false;                        // dashes across at the first value, in place of the ground
    double width = 2.4;
    std::function<void(std::optional<size_t> index)>
        onScrub; // in place of the tag; nothing when the finger has left
};
struct Chart {
    Ref<Group> group;
    std::function<double(double index)> px; // a value's place in the group
    std::function<double(double value)> py;
};
Chart line(Group& parent, double x, double y, double w, double h, const std::vector<double>& values,
           const LineOptions& options = {});

// A small line without labels, for rows of a list.
void spark(Group& parent, double x, double y, double w, double h, const std::vector<double>& values, Color color);

struct BarsOptions {
    Color color = theme::color::blue;
    std::string empty = "No data yet";
    Labels labels;
    bool scrub = false; // as for lines
    Format format;
    std::function<std::string(size_t i)> labelOf;
};
void bars(Group& parent, double x, double y, double w, double h, const std::vector<double>& values,
          const BarsOptions& options = {});

struct Series {
    std::string name;
    std::vector<double> values;
    Color color;
};
struct MultiLineOptions {
    Color ground = theme::color::surfaceRaised;
    std::string empty = "No data yet";
    bool zero = false; // the ground is 0, or lower
    Labels labels;
    bool scrub = true;
    Format format;
    std::function<void(std::optional<size_t> index)> onScrub; // nothing when the finger has left
};
struct MultiLine {
    Ref<Group> group;
    double height = 0; // with labels and legend
};
MultiLine multiLine(Group& parent, double x, double y, double w, double h, const std::vector<Series>& series,
                    const MultiLineOptions& options = {});

struct SharePart {
    std::string label;
    double share = 0; // 0 to 1
    Color color;
};
struct ShareOptions {
    double height = 12;
    bool legend = true, percent = true; // behind each label
};
double share(Group& parent, double x, double y, double w, const std::vector<SharePart>& parts,
             const ShareOptions& options = {}); // the height drawn

extern const std::map<std::string, Color> GENRE_COLORS;

// ---- weeks

struct RangeChoice {
    const char* label;
    std::optional<int> weeks; // nothing: all of them
};
inline constexpr RangeChoice RANGES[] = {{"4W", 4}, {"12W", 12}, {"1Y", 48}, {"ALL", {}}};

struct Range {
    std::optional<int> weeks;
    size_t index = 0; // in RANGES
};
// The range chosen last on the pages that share a key, as long as the game runs.
Range weeks(const std::string& key);
// Four buttons to choose it; the caller draws its page again. Answers the height to go on.
struct RangeOptions {
    Color accent = theme::color::accent, ground = theme::color::surfaceRaised;
};
double range(Group& parent, double x, double y, double w, const std::string& key,
             std::function<void(std::optional<int> weeks)> onChange, const RangeOptions& options = {});

// One played week of a career.
struct StatsPoint {
    int week = 0, year = 0;
    double cash = 0, streams = 0, sales = 0, subs = 0, ig = 0, tw = 0, tictok = 0;
    double followers() const { return subs + ig + tw + tictok; }
};
// The week before the range comes first, as the base of the first change.
std::vector<StatsPoint> history(db::Connection& connection, int slot, std::optional<int> weeks = {});
StatsPoint today(db::Connection& connection, int slot); // the newest week, with cash and followers of this moment
std::string weekLabel(const StatsPoint& point);         // "Week 12 · 1999"
std::string monthLabel(const StatsPoint& point);        // "Mar 1999"

} // namespace game::ui::statkit
