// The browser in a career of fifty years: its home page, and searches from the rarest to one that matches nearly
// everything.
//     bench_browser [FOLDER of a career that tools/career has played]
#include "core/db/connection.h"
#include "core/game.h"
#include "lived.h"
#include "measure.h"

#include <sstream>

int main(int count, char** arguments) {
    measure::openLived(count > 1 ? arguments[1] : std::filesystem::path());
    std::istringstream commands("slot 1\nwait\n");
    std::ostringstream answers;
    if (!engine::script::play(commands, answers)) return 1;
    engine::inside::drawFrame();
    measure::head();
    measure::scene("goggle", {}, "home");
    std::string name = game::globals.db->value<std::string>("SELECT name FROM data");
    for (const std::string& query : {std::string("e"), name, std::string("Wild Money"), std::string("fanthread")})
        measure::scene("goggle", {{"q", query}}, "results for " + query);
}
