#include "phone/social2/week.h"

#include "career/audience.h"
#include "career/week/ledger.h"
#include "career/week/notices.h"
#include "career/week/pipeline.h"
#include "core/db/batch.h"
#include "core/in_order.h"
#include "core/releases.h"
#include "music/listeners/history.h"
#include "music/songs/record.h"
#include "music/streams/influence.h"
#include "phone/following/growth.h"
#include "phone/social2/schema.h"
#include "phone/social2/sounds.h"
#include "phone/social2/store.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

namespace game::social2 {

using schema::PLATFORMS;

namespace {

int64_t whole(double value) { return int64_t(std::floor(value)); }

constexpr size_t UTUBE = size_t(Platform::UTUBE), TICTOK = size_t(Platform::TICTOK);
constexpr const char* ADS = "VIDEOS (UTUBE ADS)"; // line of SUMMARY

struct Views {
    std::array<int64_t, std::size(PLATFORMS)> of{};
    int64_t shorts = 0, longForm = 0; // on the video site
};

// Recent posts are still watched, some longer than others, and still win a few followers.
Views carryOver(db::Connection& db, int who, int now, double popularity) {
    constexpr int WEEKS = 12;
    struct Post {
        int64_t id;
        std::string platform, kind;
        int64_t weekViews;
    };
    Views views;
    double listeners = double(following::growth::reach(db, who));
    std::array<int64_t, std::size(PLATFORMS)> followers;
    for (size_t i = 0; i < followers.size(); i++) followers[i] = store::followers(db, who, PLATFORMS[i]);

    std::vector<std::tuple<int64_t, int64_t, int64_t, int64_t>> changes; // id, views, week's views, likes
    for (const Post& post :
         db.rows<Post>("SELECT id, platform, kind, weekViews FROM social2_post WHERE who = ? AND "
                       "(year, week) > (?, ?) ORDER BY id",
                       who, time::calendar::yearOf(now - WEEKS), time::calendar::weekOf(now - WEEKS))) {
        std::optional<Platform> of = platformOf(post.platform);
        const model::PostKind* kind = of ? model::find(*of, post.kind) : nullptr;
        if (!kind || kind->life == 0 || post.weekViews == 0) continue;
        int64_t carried = whole(double(post.weekViews) * kind->life);
        if (carried == 0) {
            changes.emplace_back(post.id, 0, 0, 0);
            continue;
        }
        size_t platform = size_t(kind->platform);
        double eager = model::engagement(double(followers[platform]), popularity);
        changes.emplace_back(post.id, carried, carried, whole(double(carried) * eager));
        views.of[platform] += carried;
        if (platform == UTUBE) (kind->key == "short" ? views.shorts : views.longForm) += carried;
        double come = model::newcomers(double(followers[platform]), listeners);
        store::addFollowers(db, who, kind->platform,
                            double(model::followersWon(*kind, double(carried))) * 0.5 * come);
    }
    db::batch::updateMany(db, who, "social2_post", changes,
                          {{"views", db::batch::ADD}, {"weekViews"}, {"likes", db::batch::ADD}});
    return views;
}

void honours(db::Connection& db, int who, int64_t subscribers, std::vector<std::string>& notices) {
    int button = model::playButton(subscribers);
    if (db.exec("UPDATE social2_meta SET button = ?1 WHERE who = ?2 AND platform = 'utube' AND button < ?1", button,
                who) > 0)
        notices.push_back("UTube sent you the " + std::string(model::PLAY_BUTTONS[button - 1].name) + "!");
    for (Platform platform : PLATFORMS) {
        if (followers(db, who, platform) < model::verifiedFrom(platform)) continue;
        if (db.exec("UPDATE social2_meta SET verified = 1 WHERE who = ? AND platform = ? AND verified = 0", who,
                    about(platform).key) > 0)
            notices.push_back(std::string("You are verified on ") + about(platform).name + "!");
    }
}

// Every released song finds its way into other people's videos, the better ones into more of them. Answers the
// views of all those videos.
int64_t spreadSounds(db::Connection& db, int who, std::vector<std::string>& notices) {
    constexpr int64_t TRENDING = 10'000, VIEWS = 50; // videos with a song, and what each is seen
    using sounds::Sound;
    std::vector<Sound> all = sounds::read(db, who), fresh;
    InOrder known(all, &Sound::song);
    double audience = double(store::followers(db, who, Platform::TICTOK)) + game::audience::now(db, who).fans;

    int64_t views = 0;
    std::vector<std::string> trending;
    auto songs = game::songs::all(db, who);
    for (const game::songs::Song& song : *songs) {
        if (song.released != releases::OUT) continue;
        Sound* heard = known.find(song.id);
        Sound& sound = heard ? *heard : fresh.emplace_back(Sound{.song = song.id});
        double appeal = game::listeners::audience::appeal(
            {.luck = song.luck.value_or(1), .quality = song.quality.value_or(1), .skill = song.skill()});
        double capacity = double(model::soundCapacity(appeal, audience));
        sound.push = sound.pushWeeks > 0 ? sound.push : 100;
        sound.creations = model::soundStep(double(sound.creations), capacity, double(sound.push) / 100, chance());
        if (sound.creations >= TRENDING && sound.peak < TRENDING) trending.push_back(song.title);
        sound.peak = std::max(sound.peak, sound.creations);
        sound.pushWeeks = std::max<int64_t>(sound.pushWeeks - 1, 0);
        sound.weeks++;
        views += sound.creations * VIEWS;
    }

    if (trending.size() == 1)
        notices.push_back(trending.front() + " is a trending sound on TicTok!");
    else if (!trending.empty()) // an album's songs trend together
        notices.push_back(std::to_string(trending.size()) + " of your songs are trending sounds on TicTok!");
    all.insert(all.end(), fresh.begin(), fresh.end());
    sounds::write(db, who, std::move(all));
    return views;
}

} // namespace

void update(db::Connection& db, int who, const WeekState&, WeekTotals& totals) {
    constexpr int HISTORY = 104;
    constexpr size_t MOST_NOTICES = 3;
    if (!store::active(db, who)) return;
    // The calendar has moved on: what happens now belongs to the week that begins.
    career::Record me = career::record(db, who);
    if (me.year == 0) return;

    std::vector<std::string> notices;
    Views views = carryOver(db, who, me.abs(), me.popularity);
    int64_t subscribers = store::followers(db, who, Platform::UTUBE);
    int64_t money = model::adMoney(double(views.longForm), double(views.shorts), subscribers);
    if (money > 0) totals.earn(ADS, money);
    // The channel shows music videos, too: what they were watched and brought this week is in the books by now.
    if (db.has("stream_past"))
        for (auto [item, watched] : game::listeners::history::week(db, who, me.abs() - 1))
            if (item < 0) views.of[UTUBE] += watched;
    int64_t ads = week::ledger::earned(db, who, ADS);
    if (ads > 0)
        db.exec("UPDATE social2_meta SET earnings = earnings + ? WHERE who = ? AND platform = 'utube'", ads, who);
    honours(db, who, subscribers, notices);
    db.exec("UPDATE social2_meta SET trust = MIN(trust + 0.05, 1) WHERE who = ? AND trust < 1", who);
    views.of[TICTOK] += std::min(spreadSounds(db, who, notices), int64_t(model::online(me.year)));

    for (size_t i = 0; i < std::size(PLATFORMS); i++)
        db.exec("INSERT INTO social2_week (who, platform, abs, views, followers, money) "
                "VALUES (?, ?, ?, ?, ?, ?)",
                who, about(PLATFORMS[i]).key, me.abs(), views.of[i], store::followers(db, who, PLATFORMS[i]),
                i == UTUBE ? ads : 0);
    db.exec("DELETE FROM social2_week WHERE who = ? AND abs < ?", who, me.abs() - HISTORY);
    if (notices.size() > MOST_NOTICES) notices.resize(MOST_NOTICES);
    for (const std::string& notice : notices) week::notify(db, who, notice, week::Weight::ROUTINE, "socialmedia");
}

static const week::pipeline::Part entry("week.social2.update", update);
static const game::streams::Influence influence("social2.store.boosts", store::boosts);

} // namespace game::social2
