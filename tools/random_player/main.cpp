// Plays a save at random, the way nobody would: taps, types, drags, goes back, leaves and returns. Reports crashes,
// errors that were thrown into handlers, screens without a way out, and frames that take too long, each with the
// script that leads there.
//
//     build/tools/career/career /tmp/save 1995 20                     makes a save to play with
//     build/random_player /tmp/save [first seed] [how many] [actions]
//     build/game --script --documents COPY --date 2026-01-05 --seed 7 < SCRIPT       plays a script again
//
// Each seed plays a copy of the save in a process of its own. The same seed does the same on the same build.
#include "core/game.h"
#include "core/i18n/i18n.h"
#include "core/numbers.h"
#include "core/random.h"
#include "engine/app.h"
#include "engine/display.h"
#include "engine/inside.h"
#include "engine/paint/pictures.h"
#include "engine/paint/threads.h"
#include "engine/scene.h"
#include "engine/script.h"
#include "engine/widgets.h"
#include "samples.h"
#include "shell/script/commands.h"
#include "shell/start.h"
#include "ui/scene.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <map>
#include <optional>
#include <random>
#include <set>
#include <sys/wait.h>
#include <unistd.h>
#include <utility>

namespace fs = std::filesystem;
namespace script = engine::script;
using script::Seen;

namespace {

#ifdef __SANITIZE_ADDRESS__
constexpr double LONGEST_FRAME = 1e9; // memory checks slow everything down
#else
constexpr double LONGEST_FRAME = 33;
#endif
constexpr int BORED_AFTER = 7; // actions on one screen, after which the player goes to another, far away
constexpr int LOST_AFTER = 60; // actions on one screen, after which the player looks for a way out

double processorTime() { // of this thread alone: pictures are decoded beside the game, others use the machine too
    timespec now{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &now);
    return double(now.tv_sec) * 1e3 + double(now.tv_nsec) / 1e6;
}

class Wanderer {
public:
    Wanderer(const fs::path& folder, uint32_t seed)
        : luck(seed), commands(folder / "script.txt"), findings(folder / "findings.txt"),
          scenes(folder / "scenes.txt") {
        engine::setThreads(1);
        engine::app::start({.window = false,
                            .width = 1080,
                            .height = 2160,
                            .documents = folder / "save",
                            .date = "2026-01-05",
                            .seed = seed});
        game::ui::start();
        game::seedChance(seed);
        game::shell::start();
        game::shell::commands::define();
        game::shell::enter();
        engine::app::onError([this](const std::string& message) { report("error", message); });
        engine::pictures::loadBeside([this] { picturesCame = true; });
        engine::inside::setFramePainter([this] { paint(); });
    }

    void play(int actions) {
        act("slot 1");
        std::string scene;
        for (int here = 0; actions > 0 && !engine::inside::left(); actions--) {
            if (scene != engine::scenes::current()) here = 0;
            scene = engine::scenes::current();
            if (++here >= LOST_AFTER) lookForAWayOut(), here = 0;
            if (here % BORED_AFTER == BORED_AFTER - 1) act(jump());
            act(choose());
        }
        engine::pictures::loadBeside({});
    }

private:
    // As many device pixels as a phone has; what a frame costs is all that was done since the last one.
    void paint() {
        if (picturesCame.exchange(false)) engine::stage().changed();
        engine::inside::drawFrame();
        double now = processorTime(), took = now - since;
        since = now;
        if (took > LONGEST_FRAME) {
            std::string here = engine::scenes::current();
            report("slow frame", here == before ? here : here + " from " + before, took);
        }
    }

    void act(const std::string& command) {
        // The title opens the save anew, and no player gets past it but through a slot.
        if (engine::scenes::current() == "welcomeScreen") closed = true;
        if (engine::scenes::current() == "home") closed = false;
        if (command.starts_with("goto ") && std::exchange(closed, false)) act("slot 1");
        commands << command << std::endl;
        line++;
        before = engine::scenes::current();
        visits[before]++;
        if (reached.insert(before).second) scenes << before << std::endl;
        since = processorTime();
        try {
            script::run(command);
        } catch (const script::Failure&) { // what was there a moment ago is gone
        } catch (const std::exception& error) {
            report("error", error.what());
        }
    }

    void report(const std::string& kind, std::string text, double figure = 0) {
        for (char& c : text)
            if (c == '\n' || c == '\t') c = ' ';
        findings << figure << '\t' << line << '\t' << kind << ": " << text << std::endl;
    }

    int upTo(int most) { return int(luck() % uint32_t(most + 1)); }

    std::vector<Seen> tappable() {
        std::vector<Seen> all = script::texts();
        for (Seen& seen : script::pictures()) all.push_back(seen);
        std::erase_if(all, [](const Seen& seen) {
            return !engine::inside::reaches(*seen.object, {seen.x + seen.width / 2, seen.y + seen.height / 2});
        });
        return all;
    }

    // Of a few, the one that was tapped least: players are curious too, and so all screens are reached.
    Seen newest(const std::vector<Seen>& all) {
        int least = 0;
        std::string chosen;
        Seen found;
        for (int i = 0; i < 4; i++) {
            const Seen& seen = all[size_t(upTo(int(all.size()) - 1))];
            std::string name = engine::scenes::current() + "\n" + seen.text;
            if (i > 0 && taps[name] >= least) continue;
            least = taps[name], chosen = name, found = seen;
        }
        taps[chosen]++;
        return found;
    }

    std::string tap(const Seen& seen) {
        return "tap " + std::to_string(int(seen.x + seen.width / 2)) + " " +
               std::to_string(int(seen.y + seen.height / 2));
    }

    std::string place() {
        engine::Box screen = engine::app::screen();
        return std::to_string(int(screen.x) + upTo(int(screen.width))) + " " +
               std::to_string(int(screen.y) + upTo(int(screen.height)));
    }

    std::string choose() {
        std::vector<Seen> all = tappable();
        int dice = upTo(99);
        if (script::find(game::i18n::tr("Are you sure?"), 1, false)) // whether to quit
            return "tap " + game::i18n::tr(upTo(299) > 0 ? "No" : "Yes");
        if (dice < 64 && !all.empty()) return tap(newest(all));
        if (dice < 74) return "drag " + place() + " " + place() + " " + std::to_string(50 + upTo(400));
        if (dice < 82) return typing();
        if (dice < 86) return "tap " + place();
        if (dice < 88) return "back";
        if (dice < 90) return "wait 3000";
        if (dice < 91) return "suspend";
        if (dice < 92) return "resume";
        if (dice < 93) return "submit";
        if (dice < 94) return home();
        if (dice < 99) return jump();
        return "wait " + std::to_string(upTo(600));
    }

    static std::string home() { return careerIsOpen() ? "goto home" : "slot 1"; }

    // Between the title and HOME there is none, or only a form for one.
    static bool careerIsOpen() {
        return game::globals.db &&
               game::globals.db->row<int>("SELECT 1 FROM data WHERE who = ?", game::globals.Who).has_value();
    }

    // Deep screens are far away for somebody who wanders: into one of those that were seen least, by the way in
    // that it names for this career.
    std::string jump() {
        if (!careerIsOpen()) return "slot 1";
        std::vector<std::string> names = engine::scenes::names();
        std::shuffle(names.begin(), names.end(), luck);
        std::ranges::stable_sort(names, {}, [this](const std::string& name) { return visits[name]; });
        for (const std::string& scene : names) {
            if (scene == "trouble") continue; // it only quits
            visits[scene]++;
            if (std::optional<std::string> params = sampleParams(scene)) return "goto " + scene + " " + *params;
        }
        return "goto home";
    }

    // Nothing when this career has none.
    std::optional<std::string> sampleParams(const std::string& scene) {
        std::string fields;
        for (auto& [name, value] : game::sampleFields(*game::globals.db, scene)) {
            double number = 0;
            if (value.find_first_of("\"\\") != value.npos) return {};
            std::string quoted = game::functions::number(value, number) ? value : "\"" + value + "\"";
            fields += (fields.empty() ? "\"" : ",\"") + name + "\":" + quoted;
        }
        if (fields.empty() && !engine::scenes::sample(scene).empty()) return {};
        return "{" + fields + "}";
    }

    std::string typing() {
        static const std::string TEXTS[] = {"",
                                            "7",
                                            "-1",
                                            "999999999999999999999",
                                            "Night Bus",
                                            "O'Neil \"; DROP TABLE songs; --",
                                            "%s%n # {1} \\",
                                            "ليلة طويلة",
                                            "👩‍👩‍👧‍👦🇵🇱🔥",
                                            "ß\u0301\u0301\u0301\u0301",
                                            std::string(300, 'W'),
                                            std::string(10000, 'm')};
        std::vector<Seen> fields = script::texts();
        std::erase_if(fields,
                      [](const Seen& seen) { return !dynamic_cast<engine::TextField*>(seen.object.get()); });
        const std::string& text = TEXTS[size_t(upTo(int(std::size(TEXTS)) - 1))];
        if (fields.empty()) return "type " + text; // into one that shows nothing
        return "type " + fields[size_t(upTo(int(fields.size()) - 1))].text.substr(0, 200) + "=" + text;
    }

    // Always takes what was tried least on the page that the screen shows, so that no turn stays untried for long.
    void lookForAWayOut() {
        constexpr int PATIENCE = 150;
        std::string scene = engine::scenes::current();
        std::map<std::string, int> tried;
        for (int round = 0; round < PATIENCE; round++) {
            act("wait 1500");
            std::vector<Seen> all = tappable();
            std::string page;
            for (const Seen& seen : all) page += seen.text + "\n";
            auto count = [&](const Seen& seen) -> int& { return tried[page + tap(seen)]; };
            auto next = std::min_element(all.begin(), all.end(),
                                         [&](const Seen& a, const Seen& b) { return count(a) < count(b); });
            if (next == all.end()) continue;
            count(*next)++;
            act(tap(*next));
            if (scene != engine::scenes::current() || engine::inside::left()) return;
        }
        report("no way out", scene);
    }

    std::mt19937 luck;
    std::ofstream commands, findings, scenes;
    std::set<std::string> reached;
    std::map<std::string, int> visits; // commands given on each screen, and jumps there
    std::map<std::string, int> taps;   // of what, on which screen
    int line = 0;                      // of the script
    bool closed = false;               // since the title
    std::string before;                // the scene in which the last command was given
    double since = 0;
    std::atomic<bool> picturesCame = false;
};

struct Finding {
    int count = 0;
    double most = 0;
    std::string script;
};

} // namespace

int main(int count, char** arguments) {
    auto number = [&](int index, int otherwise) { return count > index ? std::atoi(arguments[index]) : otherwise; };
    if (count < 2 || !fs::exists(fs::path(arguments[1]) / "data.db")) {
        std::fprintf(stderr, "usage: random_player FOLDER_WITH_A_SAVE [first seed] [how many] [actions]\n");
        return 2;
    }
    std::map<std::string, Finding> all;
    std::set<std::string> reached;
    int first = number(2, 1), seeds = number(3, 10), actions = number(4, 300);
    fs::path folder = fs::temp_directory_path() / ("random-player-" + std::to_string(getpid()));
    for (int seed = first; seed < first + seeds; seed++) {
        fs::path own = folder / std::to_string(seed);
        fs::create_directories(own);
        fs::copy(arguments[1], own / "save", fs::copy_options::recursive);
        pid_t child = fork();
        if (child == 0) {
            Wanderer(own, uint32_t(seed)).play(actions);
            std::fflush(nullptr);
            _exit(0);
        }
        int status = 0;
        waitpid(child, &status, 0);
        bool found = false;
        auto note = [&](const std::string& what, double figure, const std::string& line) {
            Finding& finding = all[what];
            if (finding.count++ == 0 || figure > finding.most)
                finding.script = (own / "script.txt").string() + ", line " + line;
            finding.most = std::max(finding.most, figure);
            found = true;
        };
        if (WIFSIGNALED(status)) note(std::string("CRASH: ") + strsignal(WTERMSIG(status)), 0, "last");
        if (WIFEXITED(status) && WEXITSTATUS(status) != 0) note("CRASH: ended by a memory check", 0, "last");
        std::ifstream scenes(own / "scenes.txt"), findings(own / "findings.txt");
        for (std::string scene; std::getline(scenes, scene);) reached.insert(scene);
        for (std::string figure, line, text; std::getline(findings, figure, '\t') &&
                                             std::getline(findings, line, '\t') && std::getline(findings, text);)
            note(text, std::atof(figure.c_str()), line);
        fs::remove_all(own / "save");
        if (!found) fs::remove_all(own);
    }
    for (auto& [what, finding] : all) {
        std::printf("%4d x  %s", finding.count, what.c_str());
        if (finding.most > 0) std::printf(", up to %.0f ms", finding.most);
        std::printf("\n        %s\n", finding.script.c_str());
    }
    std::string missed;
    for (const std::string& scene : engine::scenes::names())
        if (!reached.contains(scene)) missed += " " + scene;
    std::printf("%zu of %zu screens reached; not:%s\n", reached.size(), engine::scenes::names().size(),
                missed.c_str());
    return all.empty() ? 0 : 1;
}
