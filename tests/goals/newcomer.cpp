// Somebody who knows nothing of the game and does what the briefing says, and nothing else.
#include "career/boot.h"
#include "character/skills/store.h"
#include "market.h"
#include "music/analog/store.h"
#include "music/discography/store.h"
#include "music/promotion/store.h"
#include "music/releases/store.h"
#include "music/scene/catalog.h"
#include "music/songs/catalog.h"
#include "music/songs/store.h"
#include "phone/social2/model.h"
#include "phone/social2/store.h"
#include "progress/briefing/store.h"
#include "week/info/store.h"
#include "week/studio/jobs.h"

#include <gtest/gtest.h>

#include <set>

using namespace game;

namespace {

class Newcomer {
public:
    explicit Newcomer(int year) : career(year) { career::boot::ensureAll(db, who); }

    void week() {
        for (int steps = 0; steps < 10 && obey(); steps++) {
        }
        career.week();
        info::store::finish(db, who, info::store::job(db, who, career.state().fameTier));
    }
    int count(const char* select) { return db.value<int>(select); }
    std::set<std::string> told; // where the briefing has led to

private:
    bool obey() {
        auto next = briefing::store::nextStep(db, who);
        if (!next) return false;
        told.insert(next->dest);
        return visit(next->dest);
    }

    bool visit(const std::string& scene) {
        if (scene == "newsong") return write();
        if (scene == "unreleased")
            return releases::store::releaseSingle(db, who, songs::store::unreleased(db, who)[0].id);
        if (scene == "newalbum") return releases::store::create(db, who, "All of Me", false) > 0;
        if (scene == "unr_albums") {
            int64_t album = releases::store::drafts(db, who)[0].id;
            for (const auto& single : releases::store::singles(db, who, album))
                if (single.album == 0) releases::store::add(db, who, album, single.id);
            return releases::store::releaseAlbum(db, who, album);
        }
        if (scene == "job") return work();
        if (scene == "promo") {
            using promotion::store::What;
            return bool(
                promotion::store::buy(db, who, What::SONG, promotion::store::items(db, who, What::SONG)[0].id, 1));
        }
        if (scene == "radio") return bool(analog::store::radioTour(db, who));
        if (scene == "socialmedia") return post();
        if (scene == "skills2") return practise();
        return false;
    }

    // The best that a tenth of the cash pays for.
    songs::store::Choice affordable(const std::vector<songs::store::Choice>& list) {
        songs::store::Choice best = list[0];
        for (const songs::store::Choice& choice : list)
            if (choice.price <= career::record(db, who).cash / 10 && choice.value > best.value) best = choice;
        return best;
    }

    bool write() {
        songs::store::Form form = songs::store::form(db, who);
        songs::store::Sheet sheet{.title = scene::catalog::title(chance())};
        sheet.lyrics = affordable(form.lyrics);
        sheet.producer = affordable(form.producers);
        sheet.studio = affordable(form.studios);
        if (!form.flow.empty()) sheet.flow = form.flow[form.chosen.flow];
        if (!form.voice.empty()) sheet.voice = form.voice[form.chosen.voice];
        sheet.subgenre = songs::catalog::SUBGENRES[1];
        songs::store::write(db, who, sheet);
        bool paid =
            bool(songs::store::pay(db, who, {sheet.lyrics.price, sheet.producer.price, sheet.studio.price}));
        if (!paid) songs::store::takeBack(db, who);
        return paid;
    }

    bool work() {
        auto jobs = studio::jobs::list();
        int best = 0;
        for (int id = 1; id <= int(jobs.size()); id++)
            if (studio::jobs::check(id, studio::jobs::facts(db, who)).empty() &&
                jobs[size_t(id - 1)].energy <= 50 &&
                (!best || jobs[size_t(id - 1)].pay > jobs[size_t(best - 1)].pay))
                best = id;
        if (best) studio::jobs::take(db, who, best);
        return best > 0;
    }

    // On each platform what reaches most for little.
    bool post() {
        bool posted = false;
        for (Platform platform : {Platform::TICTOK, Platform::UTUBE, Platform::INSTAGRAPH, Platform::X}) {
            const social2::model::PostKind* best = nullptr;
            for (const social2::model::PostKind& kind : social2::model::kinds(platform))
                if (!kind.risky && kind.energy <= 10 &&
                    social2::store::price(db, who, kind.cash) <= career::record(db, who).cash / 20 &&
                    social2::store::check(db, who, platform, kind.key) &&
                    (!best || kind.reach * kind.follow > best->reach * best->follow))
                    best = &kind;
            if (best) posted |= bool(social2::store::post(db, who, platform, best->key));
        }
        return posted;
    }

    // As long as there is energy.
    bool practise() {
        bool learned = false, again = true;
        while (again) {
            again = false;
            for (const char* skill : {"lyrics", "flow", "voice", "prod"}) {
                auto levels = skills::store::levels(db, who, skill);
                size_t move = size_t(std::ranges::min_element(levels) - levels.begin());
                again |= bool(skills::store::practice(db, who, skill, skills::model::skill(skill).moves[move],
                                                      career::record(db, who).abs()));
            }
            learned |= again;
        }
        return learned;
    }

    Market career;
    db::Connection& db = career.db;
    int who = career.who;
};

} // namespace

TEST(Newcomer, IsLedToTheChartsByTheBriefing) {
    for (int start : {1975, 2015}) {
        SCOPED_TRACE(start);
        Newcomer player(start);
        player.week();
        EXPECT_EQ(player.count("SELECT COUNT(*) FROM songs WHERE released = 1"), 1);
        int weeks = 1;
        constexpr const char* CHARTED =
            "SELECT EXISTS (SELECT 1 FROM albumsHistory) OR EXISTS (SELECT 1 FROM chartsHistory)";
        for (; weeks < 6 * 48 && !player.count(CHARTED); weeks++) player.week();
        EXPECT_TRUE(player.count(CHARTED));
        EXPECT_TRUE(player.told.contains(start < 2001 ? "radio" : "socialmedia"));
    }
}
