// A player who knows the game, and plays it by the same operations as the screens: works until the music pays,
// practises, writes with the best they can afford, announces, releases, promotes what is good, and posts.
#pragma once

#include "career/purse.h"
#include "character/skills/store.h"
#include "market.h"
#include "music/analog/store.h"
#include "music/charts/catalog.h"
#include "music/discography/store.h"
#include "music/promotion/store.h"
#include "music/releases/store.h"
#include "music/songs/catalog.h"
#include "music/songs/store.h"
#include "music/strategy/store.h"
#include "music/studio/store.h"
#include "phone/social2/model.h"
#include "phone/social2/store.h"
#include "week/actions/extra.h"
#include "week/info/store.h"
#include "week/studio/jobs.h"

namespace game {

class GoodPlayer {
public:
    GoodPlayer(int year, double level, const std::string& save = ":memory:") : career(year, level, save, 1000) {
        saga::boot::ensureAll(career.db, career.who);
    }
    Market& market() { return career; }

    // All that the player does in a week, and the week itself.
    void week() {
        work();
        if (weeks % 4 == 0) release();
        promote();
        post();
        upgrade();
        offers();
        practise();
        career.week();
        auto job = info::store::job(db, who, career.state().fameTier);
        info::store::finish(db, who, job);
        weeks++;
    }

private:
    career::Record me() { return career::record(db, who); }

    void work() {
        if (me().cash > 20'000 || me().popularity > 25 || career.state().job.id) return;
        int best = 0;
        auto jobs = studio::jobs::list();
        for (int id = 1; id <= int(jobs.size()); id++)
            if (studio::jobs::check(id, studio::jobs::facts(db, who)).empty() && jobs[id - 1].energy <= 45 &&
                (!best || jobs[id - 1].pay > jobs[best - 1].pay))
                best = id;
        if (best) studio::jobs::take(db, who, best);
    }

    // The dearest choice within the price.
    static size_t dearest(const std::vector<songs::store::Choice>& list, int64_t price) {
        size_t best = 0;
        for (size_t i = 0; i < list.size(); i++)
            if (list[i].price <= price && list[i].value > list[best].value) best = i;
        return best;
    }

    void release() {
        using namespace songs::store;
        int64_t budget = std::max<int64_t>(0, me().cash * 4 / 10);
        dropFeatures(db, who);
        auto artists = affordable(db, who, budget / 2, 1);
        if (!artists.empty()) choose(db, who, artists[0].id, 1);
        Form form = songs::store::form(db, who);
        Sheet sheet{.title = charts::catalog::title(chance())};
        sheet.lyrics = form.lyrics[dearest(form.lyrics, budget / 6)];
        sheet.producer = form.producers[dearest(form.producers, budget / 6)];
        sheet.studio = form.studios[dearest(form.studios, budget / 6)];
        if (!form.flow.empty()) sheet.flow = form.flow[form.chosen.flow];
        if (!form.voice.empty()) sheet.voice = form.voice[form.chosen.voice];
        sheet.subgenre = songs::catalog::SUBGENRES[0];
        write(db, who, sheet);
        if (!pay(db, who, {sheet.lyrics.price, sheet.producer.price, sheet.studio.price})) return takeBack(db, who);
        auto waiting = unreleased(db, who);
        if (waiting.empty()) return;
        int64_t song = waiting[0].id;
        using promotion::store::Coming;
        for (int step = 1; step <= promotion::store::stepCount(Coming::SINGLE); step++)
            promotion::store::announce(db, who, Coming::SINGLE, song, step);
        releases::store::releaseSingle(db, who, song);
    }

    void promote() {
        using promotion::store::What;
        auto songs = promotion::store::items(db, who, What::SONG);
        for (size_t i = 0; i < std::min<size_t>(2, songs.size()); i++) {
            auto offer = promotion::store::offer(db, who, songs[i].id);
            for (int tier = 7; tier > songs[i].tier; tier--)
                if (offer.price(tier) <= me().cash / 5) {
                    promotion::store::buy(db, who, What::SONG, songs[i].id, tier);
                    break;
                }
            if (auto options = strategy::store::options(db, who, songs[i].id))
                for (const auto& action : options->actions)
                    if (action.blocked.empty() && action.cost <= me().cash / 10)
                        strategy::store::perform(db, who, songs[i].id, action.kind, chance());
        }
        if (career.state().analog) {
            analog::store::radioTour(db, who);
            analog::store::tvLive(db, who);
        }
    }

    void post() {
        if (!social2::store::active(db, who)) return;
        for (std::string_view platform : {"tiktok", "utube", "ig", "x"}) {
            const social2::model::PostKind* best = nullptr;
            for (const auto& kind : social2::model::kinds(platform))
                if (!kind.risky && social2::store::price(db, who, kind.cash) <= me().cash / 20 &&
                    kind.energy <= 10 && social2::store::check(db, who, platform, kind.key) &&
                    (!best || kind.reach * kind.follow > best->reach * best->follow))
                    best = &kind;
            if (best) social2::store::post(db, who, platform, best->key);
        }
    }

    void upgrade() {
        auto studio = studio::store::load(db, who);
        for (const auto& piece : studio::catalog::PIECES) {
            int level = studio.level(piece.equipment);
            if (level < int(piece.levels.size()) && piece.levels[level - 1].price <= me().cash / 8)
                studio::store::upgrade(db, who, piece.equipment, level);
        }
    }

    void offers() {
        for (auto [type, energy] :
             db.rows<int, int>("SELECT type, x3 FROM ava_actions WHERE who = ? AND type > 20 AND "
                               "x2 < 20",
                               who))
            if (energy <= me().energy - 30) actions::extra::run(db, who, type);
    }

    void practise() {
        for (int session = 0; session < 10; session++) {
            auto record = me();
            std::string_view weakest = "lyrics";
            double least = record.lyrics;
            for (auto [key, value] : {std::pair<std::string_view, double>{"flow", record.flow},
                                      {"voice", record.voice},
                                      {"prod", record.prod}})
                if (value < least) weakest = key, least = value;
            auto levels = skills::store::levels(db, who, weakest);
            size_t move = size_t(std::min_element(levels.begin(), levels.end()) - levels.begin());
            if (!skills::store::practice(db, who, weakest, skills::model::skill(weakest).moves[move], record.abs()))
                break;
        }
    }

    Market career;
    db::Connection& db = career.db;
    int who = career.who;
    int weeks = 0;
};

} // namespace game
