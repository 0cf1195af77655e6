// The page of a video that is out: who watches, what they say, and another push.
#include "career/era.h"
#include "career/record.h"
#include "core/db/connection.h"
#include "core/i18n/i18n.h"
#include "engine/shapes.h"
#include "engine/text.h"
#include "music/video/look.h"
#include "ui/numbers.h"
#include "ui/scene.h"
#include "ui/statkit.h"

#include <cmath>

namespace game::video {

namespace {

using namespace ui;
namespace color = theme::color;
namespace font = theme::font;

constexpr const char* KEY = "video_page"; // of the chosen range
constexpr double INSET = 16, FIGURE = 84;

class VideoPage : public Scene {
    int64_t id = 0;
    std::optional<store::Extra> extra;
    std::optional<store::Video> video;
    std::optional<store::Meta> meta;
    bool analog = false;

    std::string title() const { return extra ? extra->title : video ? video->title : ""; }
    int64_t views() const { return extra ? extra->views : video ? video->views : 0; }

    void create(const Params& params) override {
        id = params["id"].whole();
        if (params["extra"].truth())
            extra = store::extra(db(), who(), id);
        else if ((video = store::video(db(), who(), id)))
            meta = store::meta(db(), who(), id);
        analog = era::store::isAnalog(db(), who());
        std::string back = params["back"].text("unr_vid");
        page::backdrop(view());
        std::string kind = !extra ? "Official music video" : extra->kind == "live" ? "Live session" : "Lyric video";
        double top =
            page::header(view(), i18n::named(title()),
                         {.onBack = [this, back] { leaveTo(back); }, .subtitle = extra || video ? kind : ""});
        if (extra || video)
            page::scroll(view(), top, [this](Group& content, double width) { return draw(content, width); });
        functions::mask(view());
    }

    double draw(Group& content, double width) {
        double y = width * look::ASPECT + page::GAP;
        if (extra)
            look::thumbnail(content, db(), who(), *extra, 0, 0, width, theme::radius::card);
        else
            look::thumbnail(content, db(), who(), id, 0, 0, width, theme::radius::card);

        statkit::Range range = statkit::weeks(KEY);
        std::vector<store::WeekViews> weeks =
            store::history(db(), who(), extra ? "extra" : "music", id, range.weeks.value_or(store::HISTORY));
        y = figures(content, y, width, weeks);
        if (meta) y = trending(content, y, width);
        y += statkit::range(content, 0, y, width, KEY, [this](auto) { reload(); });
        y = chart(content, y, width, weeks);
        y = quality(content, y, width);
        if (views() > 0 && !analog) y = comments(content, y, width);
        if (video && video->released) y = promote(content, y, width);
        return y;
    }

    double figures(Group& content, double y, double width, const std::vector<store::WeekViews>& weeks) {
        double half = (width - page::GAP) / 2, right = half + page::GAP;
        statkit::Delta change{"—", color::textDim};
        if (weeks.size() > 1) {
            double before = double(weeks[weeks.size() - 2].views);
            change = statkit::delta(double(weeks.back().views), before, {.absolute = before == 0});
        }
        auto figure = [&](double x, const char* name, double value, Color tint) {
            statkit::figure(content, x, y, half, FIGURE, name, numbers::short_(value), {.accent = tint});
        };
        statkit::figure(content, 0, y, half, FIGURE, analog ? "VIEWERS" : "VIEWS", numbers::short_(double(views())),
                        {.accent = color::accent, .delta = change, .note = "this week"});
        // Before the internet, whoever liked a video rang the channel or wrote.
        figure(right, analog ? "REQUESTS" : "LIKES",
               double(extra  ? extra->likes
                      : meta ? meta->likes
                             : 0),
               page::accent::pink);
        y += FIGURE + page::GAP;
        if (!meta) return y;
        figure(0, analog ? "FAN LETTERS" : "COMMENTS", double(meta->comments), page::accent::blue);
        statkit::figure(content, right, y, half, FIGURE, "AD EARNINGS", numbers::money(double(meta->ads)),
                        {.accent = color::good});
        return y + FIGURE + page::GAP;
    }

    double trending(Group& content, double y, double width) {
        std::string line;
        if (meta->peak > 0) line = "Peak #" + std::to_string(meta->peak) + " · " + look::weeks(meta->chartWeeks);
        if (int level = model::plaque(views()))
            line += (line.empty() ? "" : "   ") + std::string(catalog::PLAQUES[size_t(level - 1)].name);
        double height = line.empty() ? 74 : 96;
        double at = statkit::card(content, 0, y, width, height,
                                  std::string("TRENDING ON ") + era::store::videoChannel(db(), who()));
        int rank = db().value<int>("SELECT rank FROM video_chart WHERE who = ? AND ref = ?", who(),
                                   "p" + std::to_string(id));
        kit::label(content, rank ? "#" + std::to_string(rank) + " on Hot Videos" : "Not on Hot Videos this week",
                   INSET, at + 10,
                   {.font = font::black,
                    .size = 18,
                    .color = rank ? color::gold : color::textDim,
                    .anchorY = 0.5,
                    .fit = width - 2 * INSET});
        kit::label(content, line, INSET, at + 34,
                   {.font = font::semi, .size = 13, .color = color::textDim, .anchorY = 0.5});
        return y + height + page::GAP;
    }

    static statkit::StatsPoint pointOf(const store::WeekViews& week) {
        return {.week = time::calendar::weekOf(week.abs), .year = time::calendar::yearOf(week.abs)};
    }

    double chart(Group& content, double y, double width, const std::vector<store::WeekViews>& weeks) {
        constexpr double HEIGHT = 186;
        double at = statkit::card(content, 0, y, width, HEIGHT, analog ? "VIEWERS PER WEEK" : "VIEWS PER WEEK");
        std::vector<double> values;
        for (const store::WeekViews& week : weeks) values.push_back(double(week.views));
        statkit::LineOptions options{
            .labelOf = [weeks](size_t i) { return statkit::weekLabel(pointOf(weeks[i])); }};
        if (!weeks.empty())
            options.labels = {statkit::monthLabel(pointOf(weeks.front())),
                              statkit::monthLabel(pointOf(weeks.back()))};
        statkit::line(content, 14, at, width - 28, HEIGHT - (at - y) - 30, values, options);
        return y + HEIGHT + page::GAP;
    }

    double quality(Group& content, double y, double width) {
        double height = meta ? 132 : 78;
        int points = meta ? meta->quality : extra ? int(extra->quality.value_or(50)) : 50;
        double at = statkit::card(content, 0, y, width, height, "QUALITY");
        kit::label(content, std::to_string(points) + "/100", width - INSET, y + 22,
                   {.font = font::black, .size = 18, .color = look::grade(points), .anchorX = 1, .anchorY = 0.5});
        kit::rect(content, INSET, at + 6, width - 2 * INSET, 6, color::fill, 3);
        kit::rect(content, INSET, at + 6, std::max(4.0, (width - 2 * INSET) * points / 100), 6, look::grade(points),
                  3);
        if (!meta) return y + height + page::GAP;

        model::Stars stars = model::stars(store::genreOf(db(), who(), id), meta->concept_, meta->theme);
        auto theme = catalog::find(catalog::THEMES, meta->theme);
        double column = (width - 2 * INSET) / 2;
        auto part = [&](double x, const std::string& name, int level) {
            Ref<Label> text = kit::label(content, name, x, at + 36,
                                         {.font = font::semi, .size = 14, .anchorY = 0.5, .fit = column - 44});
            look::dots(content, x + text->width() + 10, at + 36, level);
        };
        part(INSET, store::conceptName(db(), who(), meta->concept_), stars.concept_);
        part(INSET + column, std::string(theme ? theme->name : "-"), stars.theme);
        kit::label(
            content,
            std::string(model::location(meta->location).name) + " · " + std::string(model::cast(meta->cast).name) +
                " · " + video->director,
            INSET, at + 64,
            {.font = font::medium, .size = 13, .color = color::textDim, .anchorY = 0.5, .fit = width - 2 * INSET});
        return y + height + page::GAP;
    }

    double comments(Group& content, double y, double width) {
        static constexpr std::array<std::pair<const char*, const char*>, 6> SAID{
            {{"Who's here in #?", "the visuals on this are insane"},
             {"Played this ten times today", "the ending got me"},
             {"This deserves way more views", "the director understood the song"},
             {"Chills at the chorus", "they never miss"},
             {"The colours in this video", "pure art"},
             {"Came for the song, stayed for the video", "frame by frame perfect"}}};
        static constexpr std::array FANS{"maya.wav",  "jordanbeats", "lil_echo", "nightdrive",
                                         "kai.loops", "sunsetfan",   "verse_93", "honeytone"};
        y = page::sectionHeader(content, y, "COMMENTS");
        for (int64_t i = 1; i <= 3; i++) {
            auto [first, second] = SAID[size_t((id * 7 + i) % int64_t(SAID.size()))];
            std::string start = i18n::format(first, career::record(db(), who()).year);
            std::string fan = FANS[size_t((id * 5 + i * 11) % int64_t(FANS.size()))],
                        likes = numbers::short_(std::floor(double(views()) * 0.0004 / double(i)) + double(i));
            Ref<Rect> ground =
                kit::surface(content, 0, y, width, 10, {.radius = page::ROW_RADIUS, .paint = color::surfaceRaised});
            Ref<Label> text = kit::label(content, start + " — " + i18n::tr(second), INSET, y + 12,
                                         {.font = font::medium, .size = 15, .width = width - 2 * INSET});
            double below = y + 12 + text->height() + 5;
            kit::label(content, "@" + fan + i18n::english(" · # {like|likes}", likes), INSET, below,
                       {.size = 12, .color = color::textDim});
            double height = below + 26 - y;
            ground->setSize(width, height);
            y += height + page::GAP;
        }
        return y + 4;
    }

    double promote(Group& content, double y, double width) {
        int wait = store::promoWait(db(), who(), id);
        std::string text = wait == 0
                               ? "PROMOTE AGAIN"
                               : "PROMOTE AGAIN IN " + std::to_string(wait) + (wait == 1 ? " WEEK" : " WEEKS");
        constexpr double HEIGHT = 50;
        Ref<Group> button = content.add<Group>();
        button->y = y;
        Ref<Rect> ground = kit::rect(button, 0, 0, width, HEIGHT, color::purple, HEIGHT / 2);
        kit::label(button, text, width / 2, HEIGHT / 2,
                   {.font = font::black, .size = 16, .centred = true, .fit = width - 32});
        if (wait > 0)
            button->alpha = 0.4;
        else
            kit::onTap(
                ground,
                [this] {
                    leaveTo("promo2", {{"id", id}, {"what", 1}, {"name", title()}, {"from", 1}});
                },
                button);
        return y + HEIGHT;
    }
};

const scenes::Entry<VideoPage> entry("video_page", "SELECT id FROM videos WHERE released = 1");

} // namespace
} // namespace game::video
