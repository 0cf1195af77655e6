// Starts the game in a window, or plays it by script: `game --script < commands`.
#include "core/db/connection.h"
#include "core/game.h"
#include "core/random.h"
#include "engine/app.h"
#include "engine/scene.h"
#include "engine/script.h"
#include "shell/script/commands.h"
#include "shell/start.h"
#include "ui/scene.h"

#include <cstdlib>
#include <iostream>
#include <stdexcept>

namespace {

constexpr const char* USAGE = R"(play                plays the game
play --script       reads commands from standard input, one a line, and answers them

  --documents DIR   where saves and preferences lie; a script without it keeps nothing
  --size 390x844    of the window or picture, in pixels
  --seed N          repeats the same chances
  --date 2026-01-05 the day on which the clock starts
  --language N      1 is English
)";

constexpr const char* COMMANDS = R"(Commands, one a line:
  texts, pictures              what is seen: x, y, width, height, text or file
  tap TEXT, tap 2:TEXT, tap X Y
  drag X Y X Y MILLISECONDS
  scroll TEXT                  until a list shows it
  type FIELD=TEXT, type TEXT   into a field, or the only one; `submit` presses return
  back, suspend, resume
  wait, wait MILLISECONDS      until all but endless motion has ended, or so long
  scene, goto SCENE {"from":1}
  picture FILE.png
  query SELECT ...
  career YEAR, slot NUMBER     a new career; one that is in the save
  weeks NUMBER                 played without their screens
  photo FILE                   is chosen wherever a photo is asked for
  help
Careers are kept if the game was started with --documents DIR.
)";

struct Options {
    engine::Config config;
    int language = 0; // the stored one
    bool script = false;
};

int whole(const std::string& text, int least, int most) {
    char* end = nullptr;
    long number = std::strtol(text.c_str(), &end, 10);
    if (text.empty() || *end || number < least || number > most)
        throw std::invalid_argument("not allowed: " + text);
    return int(number);
}

Options read(int count, char** words) {
    Options options{.config = {.title = "GLOWMONT", .version = "2.7"}};
    for (int i = 1; i < count; ++i) {
        std::string name = words[i];
        if (name == "--script") {
            options.script = true;
            continue;
        }
        if (i + 1 == count) throw std::invalid_argument(name + " isn't an option, or lacks its value");
        std::string value = words[++i];
        if (name == "--documents") {
            options.config.documents = value;
        } else if (name == "--size") {
            size_t times = value.find('x');
            options.config.width = whole(value.substr(0, times), 100, 8000);
            options.config.height = whole(times == std::string::npos ? "" : value.substr(times + 1), 100, 8000);
        } else if (name == "--seed") {
            options.config.seed = uint32_t(whole(value, 1, INT32_MAX));
        } else if (name == "--date") {
            options.config.date = value;
        } else if (name == "--language") {
            options.language = whole(value, 1, 99);
        } else {
            throw std::invalid_argument(name + " isn't an option");
        }
    }
    options.config.window = !options.script;
    return options;
}

} // namespace

int main(int count, char** words) {
    Options options;
    if (count == 2 && std::string(words[1]) == "--help") {
        std::cout << USAGE << '\n' << COMMANDS;
        return 0;
    }
    try {
        options = read(count, words);
    } catch (const std::invalid_argument& error) {
        std::cerr << error.what() << "\n\n" << USAGE;
        return 2;
    }
    engine::app::start(options.config);
    game::ui::start();
    if (options.config.seed > 0) game::seedChance(options.config.seed);
    game::shell::start();
    if (options.language > 0 && game::globals.db) {
        game::globals.db->exec("UPDATE game SET language = ?", options.language);
        game::globals.L = options.language; // for scripts, which needn't wait for the title
    }
    game::shell::commands::define();
    engine::script::define("help", [](const std::string&) { return COMMANDS; });
    game::shell::enter();
    if (!options.script) return engine::app::run();
    std::cerr << "GLOWMONT waits for commands; `help` lists them." << std::endl;
    return engine::script::play(std::cin, std::cout) ? 0 : 1;
}
