// The networks on the phone after fifty years in which the player posted every week: what a week costs them, and
// how fast their pages open at 1080 x 2160 pixels. With a folder, of the save in it.
#include "career/week/pipeline.h"
#include "core/db/transaction.h"
#include "core/game.h"
#include "market.h"
#include "measure.h"
#include "music/scene/catalog.h"
#include "phone/fb/store.h"
#include "phone/fb/week.h"
#include "phone/insta/week.h"
#include "phone/social2/store.h"
#include "phone/x/store.h"
#include "phone/x/week.h"
#include "shell/script/commands.h"
#include "shell/start.h"
#include "ui/avatar.h"
#include "ui/scene.h"

#include <ctime>
#include <filesystem>
#include <sstream>

using namespace game;

namespace {

constexpr int WHO = 1, POSTS = 5;

void post(db::Connection& db) {
    std::string name = db.value<std::string>("SELECT name FROM rappers WHERE who = ? ORDER BY id", WHO);
    for (int i = 0; i < POSTS; i++) {
        db.exec("UPDATE data SET weekpoints = 100, jail = 0 WHERE who = ?", WHO);
        x::store::post(db, WHO, "tweet", "Thank you @" + x::model::squash(name) + " #NewMusicFriday", chance());
        social2::store::post(db, WHO, Platform::INSTAGRAPH, i % 2 ? "reel" : "post");
    }
    for (int i = 0; i < fb::store::PER_WEEK; i++) fb::store::publish(db, WHO, {.text = "Thank you, all of you."});
    db.exec("UPDATE social2_post SET likes = MAX(likes, 200) WHERE who = ? AND platform = 'twitter' AND id > "
            "(SELECT MAX(id) - ? FROM social2_post)",
            WHO, POSTS);
}

// Of the year that would follow; the save stays as it is.
void cost(db::Connection& db, const char* name, void (*update)(db::Connection&, int)) {
    struct Undo {};
    std::vector<double> times;
    try {
        db::transaction::run(db, [&] {
            for (int i = 0; i < 48; i++) {
                post(db);
                db.exec("UPDATE data SET week = week + 1 WHERE who = ?", WHO);
                std::clock_t begun = std::clock(); // not what other programs take
                update(db, WHO);
                times.push_back(double(std::clock() - begun) * 1000 / CLOCKS_PER_SEC);
            }
            throw Undo{};
        });
    } catch (Undo) {
    }
    std::printf("a week of %s: %.2f ms, at most %.2f\n", name, measure::middle(times),
                *std::ranges::max_element(times));
}

void costs(db::Connection& db) {
    cost(db, "X", x::update);
    cost(db, "InstaGraph", insta::update);
    cost(db, "Fakebook", fb::update);
}

} // namespace

int main(int count, char** arguments) {
    std::filesystem::path folder = std::filesystem::temp_directory_path() / "bench-networks";
    if (count > 1) {
        folder = arguments[1];
    } else {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
    }
    engine::app::start(
        {.window = false, .width = 1080, .height = 2160, .documents = folder, .date = "2026-01-05", .seed = 1});
    ui::start();
    if (count < 2) {
        constexpr int YEARS = 50;
        Market career(2001, 1, folder / "data.db");
        career.db.exec("PRAGMA synchronous = OFF");
        career::boot::ensureAll(career.db, WHO);
        for (int played = 0; played < YEARS * 48; played++) {
            if (played % 12 == 0) career.release({.title = scene::catalog::title(chance())});
            post(career.db);
            career.week();
            if (played == 48) costs(career.db);
        }
        post(career.db);
        std::printf("Fakebook: %d posts and %d comments\n", career.db.value<int>("SELECT COUNT(*) FROM fb_post"),
                    career.db.value<int>("SELECT COUNT(*) FROM fb_comment"));
        std::printf("%d posts of the player, %d of others\n",
                    career.db.value<int>("SELECT COUNT(*) FROM social2_post"),
                    career.db.value<int>("SELECT COUNT(*) FROM x_tweet"));
    }
    shell::start();
    shell::commands::define();
    std::istringstream commands("slot 1\nwait\n");
    std::ostringstream answers;
    if (!engine::script::play(commands, answers)) return 1;
    engine::inside::drawFrame();
    costs(*globals.db);
    ui::avatar::photo(*globals.db, WHO); // painted once in a career
    measure::head();
    for (const char* scene : {"x_home", "x_explore", "x_notifications", "x_messages", "x_profile"})
        measure::scene(scene);
    measure::scene("x_profile", {{"id", 81}}, "the news desk");
    measure::scene("x_explore", {{"q", "night"}}, "a search");
    for (const char* tab : {"home", "search", "reels", "profile"})
        measure::scene("ig", {{"tab", tab}}, std::string("InstaGraph, ") + tab);

    measure::scene("fakebook");
    for (const char* tab : {"Video", "Friends", "Marketplace", "Notifications", "Menu"}) {
        double took = measure::milliseconds([&] {
            engine::script::tap(tab);
            engine::inside::drawFrame();
        });
        std::printf("%s there: %.1f ms\n", tab, took);
        engine::script::wait(1000);
    }

    auto like = [](const char* scene, const char* sign, int place) {
        engine::scenes::leaveTo(scene);
        engine::script::wait(1000);
        engine::script::scrollTo(sign);
        engine::script::wait(1000);
        engine::inside::drawFrame();
        std::optional<engine::script::Seen> found = engine::script::find(sign, place);
        if (!found) return;
        engine::script::Seen there = *found;
        std::vector<double> likes;
        for (int i = 0; i < 9; i++) {
            likes.push_back(measure::milliseconds([&] {
                engine::script::tap(there.x + there.width / 2, there.y + there.height / 2);
                engine::inside::drawFrame();
            }));
            engine::script::wait(500);
        }
        std::printf("a like in %s: %.1f ms\n", scene, measure::middle(likes));
    };
    like("x_home", "love.png", 1);
    like("ig", "love.png", 2); // the first one opens the notices
    like("fakebook", "Like", 1);
}
