// A player who knows the game, and plays it by the same operations as the screens: works until the music pays,
// practises, writes with the best they can afford, announces, releases, promotes what is good, posts, and goes on
// the largest tour that pays; alone or as the leader of a band, and if wanted with a verse for everybody who asks.
#pragma once

#include "band.h"
#include "business/business/store.h"
#include "business/contracts/catalog.h"
#include "business/labels/store.h"
#include "career/purse.h"
#include "character/friends/book.h"
#include "character/friends/store.h"
#include "character/skills/store.h"
#include "market.h"
#include "music/analog/store.h"
#include "music/discography/store.h"
#include "music/platforms/store.h"
#include "music/promotion/store.h"
#include "music/releases/store.h"
#include "music/requests/store.h"
#include "music/scene/catalog.h"
#include "music/songs/catalog.h"
#include "music/songs/store.h"
#include "music/strategy/store.h"
#include "music/studio/store.h"
#include "music/video/store.h"
#include "phone/social2/model.h"
#include "phone/social2/store.h"
#include "week/actions/catalog.h"
#include "week/info/store.h"
#include "week/studio/jobs.h"
#include "world/band/store.h"
#include "world/tours/catalog.h"
#include "world/tours/model.h"
#include "world/tours/store.h"
#include "world/world/store.h"

namespace game {

class GoodPlayer {
public:
    struct Habits {
        bool band = false, verses = false;
        std::string home = "us";
    };
    GoodPlayer(int year, double level, const std::string& save, Habits habits)
        : career(year, level, save, 1000), habits(habits) {
        db.exec("UPDATE rappers SET relationship = 50"); // as a new career finds them
        if (habits.band) foundBand(db, who);
        career::boot::ensureAll(career.db, career.who);
        world::store::setHome(db, who, habits.home);
    }
    Market& market() { return career; }

    // All that the player does in a week, and the week itself.
    void week() {
        work();
        if (weeks % 4 == 0) release();
        if (weeks % 48 == 40) releaseAlbum();
        sign();
        film();
        promote();
        if (habits.verses) guest();
        post();
        deals();
        upgrade();
        offers();
        lead();
        befriend();
        practise();
        tour();
        career.week();
        auto job = info::store::job(db, who, career.state().fameTier);
        info::store::finish(db, who, job);
        weeks++;
    }

private:
    career::Record me() { return career::record(db, who); }

    void work() {
        if (me().cash > 20'000 || career.state().job.id) return;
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
        int64_t left = budget / 2;
        for (int place = 1; place <= songs::model::SLOTS; place++) {
            auto artists = affordable(db, who, left, 1);
            if (artists.empty()) break;
            choose(db, who, artists[0].id, place);
            left -= artists[0].fee();
        }
        Form form = songs::store::form(db, who);
        Sheet sheet{.title = scene::catalog::title(chance())};
        sheet.lyrics = form.lyrics[dearest(form.lyrics, budget / 6)];
        sheet.producer = form.producers[dearest(form.producers, budget / 6)];
        sheet.studio = form.studios[dearest(form.studios, budget / 3)];
        if (!form.flow.empty()) sheet.flow = form.flow[form.chosen.flow];
        if (!form.voice.empty()) sheet.voice = form.voice[form.chosen.voice];
        sheet.subgenre = songs::catalog::SUBGENRES[0];
        write(db, who, sheet);
        if (!pay(db, who, {sheet.lyrics.price, sheet.producer.price, sheet.studio.price})) return takeBack(db, who);
        auto waiting = unreleased(db, who);
        if (waiting.size() < 2) return; // one is kept for those who would pay to have it first
        int64_t song = std::ranges::min(waiting, {}, &songs::store::Song::id).id;
        using promotion::store::Coming;
        for (int step = 1; step <= promotion::store::stepCount(Coming::SINGLE); step++)
            promotion::store::announce(db, who, Coming::SINGLE, song, step);
        releases::store::releaseSingle(db, who, song);
    }

    void releaseAlbum() { // of the year's singles
        using promotion::store::Coming;
        int64_t album = releases::store::create(db, who, scene::catalog::title(chance()), false);
        for (const auto& single : releases::store::singles(db, who, album))
            if (single.album == 0) releases::store::add(db, who, album, single.id);
        for (int step = 1; step <= promotion::store::stepCount(Coming::ALBUM); step++)
            promotion::store::announce(db, who, Coming::ALBUM, album, step);
        releases::store::releaseAlbum(db, who, album);
    }

    // A label pays an advance, its studio and promotion.
    void sign() {
        if (db.row<int>("SELECT 1 FROM labels WHERE who = ? AND now = 1", who)) return;
        std::vector<labels::store::Listed> board = labels::store::board(db, who, career.state().fameTier);
        if (board.empty()) return;
        auto best = std::ranges::max_element(
            board, {}, [](const auto& each) { return contracts::catalog::label(each.offer.id).studio; });
        std::vector<contracts::terms::TermOption> terms = labels::store::options(db, who);
        labels::store::sign(db, who, best->offer, terms.empty() ? nullptr : &terms.back());
    }

    // A music video for the newest single, as dear as it may be.
    void film() {
        if (weeks % 4 != 2 || me().energy < video::store::ENERGY) return;
        for (const video::store::Video& ready : video::store::ready(db, who))
            video::store::release(db, who, ready.id);
        std::vector<video::store::Song> songs = video::store::songs(db, who, true);
        if (songs.empty() || video::store::made(db, who, songs[0].id).music) return;
        video::model::VideoPlan plan{.genre = video::store::genreOf(db, who, songs[0].id)}, chosen;
        for (const auto& director : video::catalog::DIRECTORS) {
            plan.director = director.name;
            plan.price = director.price;
            plan.dir = director.dir;
            if (video::store::planCost(db, who, plan) <= me().cash / 4 && plan.dir >= chosen.dir) chosen = plan;
        }
        if (!chosen.director.empty()) video::store::startShoot(db, who, songs[0].id, chosen);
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
            analog::store::tvInterview(db, who);
        }
    }

    // Sings for all who ask, for as much as their labels pay.
    void guest() {
        for (auto [request, most] :
             db.rows<int64_t, double>("SELECT id, canPay FROM requests WHERE who = ? ORDER BY canPay DESC", who))
            if (!requests::store::record(db, who, request, most, scene::catalog::title(chance()))) break;
    }

    void post() {
        if (!social2::store::active(db, who)) return;
        for (Platform platform : {Platform::TICTOK, Platform::UTUBE, Platform::INSTAGRAPH, Platform::X}) {
            const social2::model::PostKind* best = nullptr;
            for (const auto& kind : social2::model::kinds(platform))
                if (!kind.risky && social2::store::price(db, who, kind.cash) <= me().cash / 20 &&
                    kind.energy <= 10 && social2::store::check(db, who, platform, kind.key) &&
                    (!best || kind.reach * kind.follow > best->reach * best->follow))
                    best = &kind;
            if (best) social2::store::post(db, who, platform, best->key);
        }
        social2::store::post(db, who, Platform::INSTAGRAPH, "sponsored");
    }

    // Whatever others pay for a yes.
    void deals() {
        for (const auto& offer : platforms::store::offers(db, who))
            platforms::store::answer(db, who, offer.id, true);
        for (const auto& offer : business::store::offers(db, who)) business::store::accept(db, who, offer.id);
        if (career.state().analog) return;
        platforms::store::interview(db, who);
        platforms::store::live(db, who);
    }

    void upgrade() {
        auto studio = studio::store::load(db, who);
        for (const auto& piece : studio::catalog::PIECES) {
            int level = studio.level(piece.equipment);
            if (level < int(piece.levels.size()) && piece.levels[level - 1].price <= me().cash / 3)
                studio::store::upgrade(db, who, piece.equipment, level);
        }
    }

    void offers() {
        for (auto [type, energy] :
             db.rows<int, int>("SELECT type, x3 FROM ava_actions WHERE who = ? AND type > 20 AND "
                               "x2 < 20",
                               who))
            if (energy <= me().energy - 30) actions::catalog::run(db, who, type);
    }

    void lead() {
        int abs = me().abs();
        for (const band::model::BandMember& member : band::store::members(db, who)) {
            if (member.isPlayer) continue;
            band::store::talk(db, who, member.id, abs);
            if (me().cash < 0) continue; // skills of one's own find better work
            auto moves = band::store::moves(db, who, member);
            auto role = std::ranges::find(band::model::ROLES, member.role, &band::model::Role::name);
            auto& levels = moves[role->skill];
            size_t move = size_t(std::min_element(levels.begin(), levels.end()) - levels.begin());
            band::store::practice(db, who, member.id, role->skill, skills::model::skill(role->skill).moves[move],
                                  abs);
        }
        if (auto open = band::store::openEvent(db, who)) band::store::resolve(db, who, me().cash > 20'000 ? 1 : 2);
        if (!band::store::members(db, who).empty() && band::store::members(db, who).size() < 4)
            for (const auto& musician : band::store::pool(db, who))
                if (me().cash > 50'000 && band::store::hire(db, who, musician.id)) break;
    }

    void tour() {
        namespace catalog = tours::catalog;
        if (!tours::store::free(db, who)) return;
        if (me().cash > 500'000) business::store::hire(db, who, "manager");
        for (int area = catalog::WORLD; area >= catalog::REGIONAL; area--) {
            const catalog::Variant& variant = catalog::area(area).variants[1];
            int64_t revenue =
                tours::model::showRevenue(area, variant.price, tours::store::ticketsFor(db, who, area));
            if (revenue > 1.3 * catalog::area(area).costs &&
                tours::store::book(db, who,
                                   {.name = std::string(catalog::area(area).name) + " TOUR",
                                    .area = area,
                                    .shows = variant.shows,
                                    .showsAWeek = 2,
                                    .revenue = revenue}))
                return;
        }
    }

    // One artist after the other becomes a friend, the dearest within reach first, and then sings along for
    // nothing.
    void befriend() {
        friends::book::ContactBook book = friends::book::load(db, who, career.state().fameTier);
        const friends::book::ContactEntry* next = nullptr;
        for (const auto& artist : book.artists)
            if (artist.available && artist.relationship >= 35 && artist.relationship < 100 &&
                (!next || artist.price > next->price))
                next = &artist;
        if (!next) return;
        for (const auto& action : {friends::catalog::COMPLIMENT, friends::catalog::CALL})
            friends::store::act(db, who, next->id, action);
        if (weeks % 4 != 1) return;
        for (const auto& artist : book.artists) // who knows artists out of reach
            if (artist.relationship >= 100 &&
                friends::store::ask(db, who, artist.id, friends::catalog::INTRODUCTION))
                break;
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
    Habits habits;
    db::Connection& db = career.db;
    int who = career.who;
    int weeks = 0;
};

} // namespace game
