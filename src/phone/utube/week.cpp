// A week on UTube, or before it on television: what the videos' views bring, the plaques, and what fans say about
// it.
#include "music/streams/week.h"
#include "career/era.h"
#include "career/news.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/difficulty/effects.h"
#include "core/in_order.h"
#include "music/video/schema.h"
#include "music/video/store.h"
#include "phone/following/ceiling.h"
#include "phone/x/schema.h"
#include "phone/x/store.h"
#include "phone/x/voices.h"
#include "ui/numbers.h"

namespace game::utube {

namespace {

using difficulty::profiles::DifficultyProfile;
using ui::numbers::short_;
using week::notify;
using week::Weight;
namespace catalog = video::catalog;
namespace model = video::model;

// Of a video, by its title, its artist and its views.
constexpr const char* MANY_VIEWS[] = {"\"#\" by # has passed # views",
                                      "The video for \"#\" by # has been seen # times",
                                      "Once round the world: \"#\" by # has # views",
                                      "Nobody can look away from \"#\" by #: # views",
                                      "People keep coming back to \"#\" by #, so far # times",
                                      "Still running: \"#\" by #, now at # views",
                                      "The counter under \"#\" by # says # views",
                                      "Seen at work, on buses and in kitchens: \"#\" by # has # views",
                                      "Another round number for \"#\" by #: # views",
                                      "They only wanted to see \"#\" by # once. That makes # views",
                                      "No empty seats for \"#\" by #: # views",
                                      "Press play, they said. \"#\" by # has # views"};

constexpr const char *ADS = "VIDEOS (UTUBE ADS)", *FEES = "VIDEOS (MUZIKTV)";

std::string hashtag(const std::string& title) {
    std::string tag;
    for (char c : title)
        if ((c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z')) tag += c;
    return tag.empty() ? "" : " #" + tag;
}

// A fan says it on the micro-blog.
void fanPost(db::Connection& db, int who, int abs, int64_t number, const std::string& text) {
    if (era::store::isAnalog(db, who) || !x::schema::enabled) return;
    if (auto fan = x::store::fan(db, who, abs))
        x::store::tweet(db, who,
                        {.account = *fan,
                         .text = text,
                         .abs = abs,
                         .likes = 200 + number * 37 % 900,
                         .retweets = 20 + number * 13 % 90,
                         .views = 5000 + number * 101 % 40'000});
}

struct Life { // without what changes every week
    int64_t id;
    int quality, plaque, milestone;
};

// What many views are celebrated with.
void celebrate(db::Connection& db, int who, const WeekState& state, bool analog, const Life& video, int64_t views) {
    int level = model::plaque(views), milestone = model::milestone(views);
    if (level <= video.plaque && milestone <= video.milestone) return;
    auto title = db.value<std::string>("SELECT title FROM videos WHERE who = ? AND id = ?", who, video.id);
    struct Highest { // what repeats is routine
        int plaque, milestone;
    };
    auto highest = db.row<Highest>("SELECT MAX(plaque), MAX(milestone) FROM video_meta WHERE who = ?", who);
    if (level > video.plaque) {
        const catalog::Plaque& plaque = catalog::PLAQUES[size_t(level - 1)];
        db.exec("UPDATE video_meta SET plaque = ? WHERE who = ? AND id = ?", level, who, video.id);
        notify(db, who,
               i18n::tr(std::string(plaque.name)) + ": " +
                   i18n::format("\"#\" passed # views!", title, short_(double(plaque.views))),
               level > highest->plaque ? Weight::TRIUMPH : Weight::ROUTINE);
    }
    if (milestone <= video.milestone) return;
    db.exec("UPDATE video_meta SET milestone = ? WHERE who = ? AND id = ?", milestone, who, video.id);
    if (analog) return;
    // One after the other, so that each wording comes back last.
    auto told = db.value<size_t>("SELECT SUM(milestone) FROM video_meta WHERE who = ?", who);
    std::string seen = short_(double(catalog::MILESTONES[size_t(milestone - 1)]));
    std::string headline =
        i18n::fill(MANY_VIEWS[told % std::size(MANY_VIEWS)], {title, career::record(db, who).name, seen});
    career::report(db, who, state.year, state.week, "video", headline, video.id);
    if (level <= video.plaque) // or the plaque has told it
        notify(db, who, i18n::fill("\"#\" passes # views", {title, seen}),
               milestone > highest->milestone ? Weight::NEWS : Weight::ROUTINE);
    fanPost(db, who, state.abs(), video.id,
            i18n::fill(std::string(x::voices::WATCHED[told % x::voices::WATCHED.size()]), {title}) +
                hashtag(title));
}

void watch(db::Connection& db, int who, const WeekState& state, WeekTotals& totals) {
    if (!video::schema::enabled || !totals.model) return;
    double scale = difficulty::effects::factorOf(db, who, &DifficultyProfile::incomeScale, 1);
    auto known =
        db.same<Life>("SELECT id, quality, plaque, milestone FROM video_meta WHERE who = ? ORDER BY id", who);
    auto seen = db.rows<int64_t, int64_t>(
        "SELECT id, views FROM videos WHERE +who = ? AND released = 1 ORDER BY id", who); // this week's included
    InOrder lives(*known, &Life::id);
    InOrder counts(seen, [](const auto& video) { return std::get<0>(video); });

    int64_t ads = 0, subscribers = 0;
    std::map<int64_t, int64_t> watched;
    std::vector<std::tuple<int64_t, int64_t, int64_t>> extras;
    std::vector<std::tuple<int64_t, int64_t, int64_t, int64_t, int>> videos;
    for (const streams::VideoRow& row : totals.model->videoRows) {
        int64_t views = std::max<int64_t>(0, row.streams);
        if (row.id >= video::store::EXTRA_OFFSET) { // earn in both eras
            int64_t id = row.id - video::store::EXTRA_OFFSET;
            extras.emplace_back(id, views, model::engagement(double(views)).likes);
            ads += model::adRevenue(double(views), scale);
            continue;
        }
        watched[row.id] = views;
        auto count = counts.find(row.id);
        const Life* life = count ? lives.find(row.id) : nullptr;
        int quality = life ? life->quality : 50;
        int64_t earned = totals.analog ? 0 : model::adRevenue(double(views), scale);
        ads += earned;
        if (!totals.analog) subscribers += model::subscribers(double(views), quality);
        if (!life) continue;
        model::Engagement engagement = model::engagement(double(views), quality);
        videos.emplace_back(row.id, engagement.likes, engagement.comments, earned, 0);
        celebrate(db, who, state, totals.analog, *life, std::get<1>(*count));
    }
    using db::batch::ADD;
    db::batch::updateMost(db, who, "video_extra", extras, {{"views", ADD}, {"likes", ADD}});
    db::batch::updateMost(db, who, "video_meta", videos,
                          {{"likes", ADD}, {"comments", ADD}, {"ads", ADD}, {"hype"}});

    if (ads > 0) totals.earn(totals.analog ? FEES : ADS, ads);
    if (subscribers > 0)
        db.exec("UPDATE data SET subs = subs + ? WHERE who = ?",
                following::ceiling::damp(double(state.subs), double(subscribers), state.level), who);
    video::store::buildChart(db, who, watched);
}

void shareClips(db::Connection& db, int who, const WeekState& state) {
    if (!video::schema::enabled) return;
    int now = week::state::stored(db, who).abs(); // the calendar has moved on already
    for (const video::store::Clip& clip : video::store::viral(db, who, state.abs()))
        fanPost(db, who, now, clip.id,
                i18n::format("This clip of \"#\" is everywhere on #", clip.title,
                             about(video::catalog::clipOn(clip.platform)).name));
}

const week::pipeline::Part entries[] = {{"week.utube.views", watch}, {"week.utube.clips", shareClips}};

} // namespace
} // namespace game::utube
